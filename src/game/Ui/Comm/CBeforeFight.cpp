#include "game/Ui/Comm/CBeforeFight.h"
namespace qel::ui {
std::unique_ptr<Layer> beforeInstance(const InstanceFight&) { return nullptr; }
}
