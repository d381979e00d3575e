#pragma once
#include <string>

#include "engine/Value.h"

namespace qel {
/// The full-screen scenes of the game.
namespace SceneId {
enum : int { Login = 1, Main_City, Combat, World_Map, GVG_War, Loading, GoldMine };
}

/// What the session controller needs of the scene manager.
class Scenes {
 public:
  virtual int getCurRunningSceneId() const = 0;
  /// How many scene ids are stacked; with `Loading` on top, 1 means the loading scene that lies under all others.
  virtual int getSceneNum() const = 0;
  /// The transition of the loading scene, such as "2to3".
  virtual std::string getCurLoadingId() const = 0;
  /// Whether a change to that scene can begin now: none is under way, and there is a way from here.
  virtual bool canGoTo(int id) const = 0;
  // These do nothing where it can't.
  virtual void pushSceneWithLoading(int id, const Value& msgData = {}) = 0;
  virtual void replaceSceneWithLoading(int id, const Value& msgData = {}) = 0;
  virtual void replaceScene(int id) = 0;
  virtual void popToRootScene() = 0;

 protected:
  ~Scenes() = default;
};
/// The scene manager, once there is one.
inline Scenes* scenes = nullptr;
}  // namespace qel
