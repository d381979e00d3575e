#pragma once
#include <functional>

#include "game/Ui/UiBase/Layer.h"

/// The fights against the computer. Each is asked for once, by `pay`; when it was fought the player watches it, or sees its result at once
/// where he skips replays. `then` hears the reply. The windows before a fight lead to the same.
namespace qel::ui {
using Fought = std::function<void(const Value& reply)>;

/// A stage of the campaign; `successlimits` are the conditions for its stars.
struct StageFight {
  int64_t chapterId, stageId;
  Value successlimits = {};
};
void fightStage(Layer& asker, Button& button, const StageFight& stage, const Fought& then = {});
/// True while the player skips the replays of the campaign, or those of the tower.
bool skipsStages();
bool skipsFloors();

/// The next floor of the tower; `everWon`: he has been higher.
void fightFloor(Layer& asker, Button& button, bool everWon, const Fought& then = {});

/// A stage of a daily instance, in which one of the enemy's heroes is weakened.
struct InstanceFight {
  int64_t typeId, npcHeroId, stageId;
};
void fightInstance(Layer& asker, Button& button, const InstanceFight& stage, const Fought& then = {});

/// Who holds a piece of god equipment, by his chapter and his place in it.
struct PieceFight {
  int64_t parentId, pos;
};
void fightForPiece(Layer& asker, Button& button, const PieceFight& piece, const Fought& then = {});
}  // namespace qel::ui
