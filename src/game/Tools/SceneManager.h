#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/Director.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Hook.h"
#include "game/Tools/SceneTextures.h"
#include "game/Tools/Stack.h"
#include "game/Tools/UserEventManager.h"

namespace qel {
/// What is done with a group of textures.
namespace DoTextureType {
inline constexpr char Load[] = "load", Remove[] = "remove";
}
}  // namespace qel

/// Leads from scene to scene. A change with loading shows the loading scene first; once that sends "LoadingComplete", the way
/// on depends on the change's key: "2to4" leads from scene 2 to scene 4. There is one such change at a time.
class CSceneManager : public qel::Scenes {
 public:
  /// Makes each scene by its id. The scene's own file puts its function here:
  /// `const AtStart built([] { CSceneManager::makers[SceneId::Combat] = [] { return sceneWithMusic<CFight>("bg_fight"); }; });`
  /// On the way to one that is missing a toast says so, and the player stays where he is.
  static inline std::map<int, std::function<std::unique_ptr<Scene>()>> makers;

  CSceneManager();
  ~CSceneManager();

  std::unique_ptr<Scene> getSceneById(int id) const;
  std::unique_ptr<Scene> getLoadingScene() const { return getSceneById(qel::SceneId::Loading); }

  // Changes at once
  void pushScene(int id);
  void replaceScene(int id) override;
  /// Ends the running scene; the ids stay as they are.
  void popScene() { change().pop(); }
  void popToRootScene() override;

  // Changes through the loading scene, which finds there what the caller says about the scene. Nothing happens while another is
  // under way, and where no way leads there.
  bool canGoTo(int id) const override;
  /// Over the running scene; a battle and a mining area can't stay below another, so they end.
  void pushSceneWithLoading(int id, const Value& msgData = {}) override;
  /// Puts the scene in place of the running one. A main city or a world map that lies below comes back instead.
  void replaceSceneWithLoading(int id, const Value& msgData = {}) override;
  /// Back to the scene below, or to a new main city if there is none.
  void popSceneWithLoading();
  /// The same for the loading scene itself when its change has failed.
  void goBack();

  /// The scene on which the player is.
  int getCurRunningSceneId() const override { return sceneStack.getTop(); }
  int getSceneNum() const override { return int(sceneStack.getLen()); }
  std::string getCurLoadingId() const override { return curLoadingId; }
  const Value& getLoadingMsgData() const { return msgData; }
  void setLoadingDstSceneId(int id) { loadingDstSceneId = id; }
  int getLoadingDstSceneId() const { return loadingDstSceneId; }

  // Textures of changes; nothing for a change that doesn't exist
  const qel::SceneTransition* getLoadingData() const { return transition(curLoadingId); }
  /// The change that leads back from it.
  const qel::SceneTransition* getLoadingDataBack() const;
  /// Of a way that leads away from that scene: all free the same.
  const qel::SceneTransition* getLoadingDataByFromSceneId(int id) const;
  const qel::SceneTransition* getLoadingDataReconnect() const { return transition("1to2"); }
  const qel::SceneTransition* getLoadingDataSwitchAccount() const { return transition("1to2"); }
  /// Loads or frees the textures of a great screen on a device short of memory; elsewhere they are there all the time.
  void doTextrueByTypeAndModuleName(const std::string& type, const std::string& moduleName);

  CStack<int> sceneStack;

 private:
  static bool isBuilt(int id);
  /// The director, for a change that it makes at the end of this frame.
  Director& change();
  /// `canGoTo`, with a line in the log if not.
  bool begins(int id) const;
  /// Shows the loading scene, over the running one or in its place.
  void load(int id, const Value& msgData, bool over);
  void goAside(int id, const Value& msgData);
  const qel::SceneTransition* transition(const std::string& key) const;
  int sceneBelow() const;
  void enter(int id);
  /// Shows the scene to which the loading scene led.
  void LoadingComplete();

  const std::map<std::string, qel::SceneTransition> transitions_;
  std::string curLoadingId;
  Value msgData;
  int loadingDstSceneId = 0;
  int changedIn_ = -1;      // the frame of the last change
  bool comesBack_ = false;  // the present change reveals a scene that was there before
  Listener listener_;
};

namespace qel {
inline std::shared_ptr<CSceneManager> SceneManager;
}
