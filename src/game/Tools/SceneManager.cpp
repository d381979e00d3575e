/*
 * Keeps two stacks in step: the ids of the scenes here and the scenes themselves in the director.
 * A change with loading notes its key and shows the loading scene, whose "LoadingComplete" then
 * leads on by the way found under that key. After a push the loading scene stays in the director
 * below the new scene, though its id isn't noted. Going back therefore uncovers it, it loads
 * again, and a second pop reveals the old scene.
 */
#include "game/Tools/SceneManager.h"

#include "BuildConfig.h"
#include "engine/Log.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/Updater.h"

using namespace qel;

namespace {
std::string key(int from, int to) { return std::to_string(from) + "to" + std::to_string(to); }
}  // namespace

CSceneManager::CSceneManager() : transitions_(sceneTransitions(DEVICE_MEMORY_IS_ENOUGH)) {
  sceneStack.push(SceneId::Login);
  listener_ = eventManager->listen("LoadingComplete", [this] { LoadingComplete(); });
  scenes = this;
}

CSceneManager::~CSceneManager() {
  if (eventManager) eventManager->ignore("LoadingComplete", listener_);
  // A new manager may have registered itself before the old one is destroyed; its entry must stay.
  if (scenes == this) scenes = nullptr;
}

std::unique_ptr<Scene> CSceneManager::getSceneById(int id) const {
  const auto maker = makers.find(id);
  if (maker == makers.end()) throw std::invalid_argument("there is no scene " + std::to_string(id));
  auto scene = maker->second();
  scene->tag = id;
  return scene;
}

bool CSceneManager::isBuilt(int id) {
  if (makers.count(id)) return true;
  showTips("暂未开放,敬请期待");
  return false;
}

Director& CSceneManager::change() {
  changedIn_ = updater->frame;
  return Director::get();
}

void CSceneManager::pushScene(int id) {
  // Tested before the id is stacked: `getSceneById` throws for a missing scene, which would leave
  // the two stacks out of step.
  if (!isBuilt(id)) return;
  sceneStack.push(id);
  change().push(getSceneById(id));
}

void CSceneManager::replaceScene(int id) {
  if (!isBuilt(id)) return;
  sceneStack.replaceTop(id);
  change().replace(getSceneById(id));
}

void CSceneManager::popToRootScene() {
  sceneStack.popToRoot();
  change().popToRoot();
  if (Director::get().scenes().size() == 1) change().replace(getLoadingScene());  // it was about to be left, and has to enter again
}

bool CSceneManager::canGoTo(int id) const {
  const Scene* scene = Director::get().running();
  const bool loads = scene && scene->tag == SceneId::Loading;
  // The director changes scenes only at the end of the frame, so a second change in the same frame
  // would start from a scene that is already being left.
  return !loads && changedIn_ != updater->frame && transition(key(getCurRunningSceneId(), id));
}

bool CSceneManager::begins(int id) const {
  if (canGoTo(id)) return true;
  cclog("there is no way \"" + key(getCurRunningSceneId(), id) + "\" now");
  return false;
}

void CSceneManager::pushSceneWithLoading(int id, const Value& data) {
  if (!begins(id)) return;
  const auto way = transition(key(getCurRunningSceneId(), id))->way;
  // Enter and Push keep the running scene below the loading scene; the other ways give it up.
  way == SceneWay::Push || way == SceneWay::Enter ? load(id, data, true) : goAside(id, data);
}

void CSceneManager::replaceSceneWithLoading(int id, const Value& data) {
  if (begins(id)) goAside(id, data);
}

void CSceneManager::popSceneWithLoading() {
  if (!Director::get().running()->tag) return popScene();  // opened past this manager, as developers do
  const int below = sceneBelow();
  if (begins(below && below != SceneId::Loading ? below : int(SceneId::Main_City))) goBack();
}

void CSceneManager::load(int id, const Value& data, bool over) {
  if (!isBuilt(id)) return;
  loadingDstSceneId = id;
  curLoadingId = key(getCurRunningSceneId(), id);
  msgData = data;
  comesBack_ = false;
  over ? change().push(getLoadingScene()) : change().replace(getLoadingScene());
}

void CSceneManager::goAside(int id, const Value& data) {
  (id == SceneId::Main_City || id == SceneId::World_Map) && sceneBelow() == id ? goBack() : load(id, data, false);
}

void CSceneManager::goBack() {
  const int below = sceneBelow();
  if (below == 0 || below == SceneId::Loading) return load(SceneId::Main_City, msgData, false);
  // `below` was read before this pop. With the ids 2, 4 it is 2, the pop gives 4, and the key
  // becomes "4to2".
  curLoadingId = key(sceneStack.pop(), below);
  comesBack_ = true;
  change().pop();
}

int CSceneManager::sceneBelow() const {
  auto stack = sceneStack;
  stack.pop();
  return stack.getTop();
}

void CSceneManager::enter(int id) {
  // The scene that was left can't be returned to: `goBack` takes a loading id below as a sign to
  // make a new main city.
  sceneStack.replaceTop(SceneId::Loading);
  pushScene(id);
}

void CSceneManager::LoadingComplete() {
  const auto change = getLoadingData();
  if (!change) return cclog("there is no way \"" + curLoadingId + "\"");
  if (curLoadingId == "3to2" && Logic) Logic->stopBarrage(true);
  // Takes the last digit, 7 for "2to7", so scene ids must have one digit.
  const int target = curLoadingId.back() - '0';
  switch (change->way) {
    case SceneWay::Enter: return enter(target);
    case SceneWay::Push: return pushScene(target);
    case SceneWay::Pop: return popScene();
    case SceneWay::Replace: return replaceScene(target);
    // Return serves both cases: an old scene waits below the loading scene, or a new one has to be
    // made.
    case SceneWay::Return: return comesBack_ ? popScene() : replaceScene(target);
  }
}

const SceneTransition* CSceneManager::transition(const std::string& id) const {
  const auto found = transitions_.find(id);
  return found == transitions_.end() ? nullptr : &found->second;
}

const SceneTransition* CSceneManager::getLoadingDataBack() const {
  const auto ids = TextTools::split(curLoadingId, "to");
  return ids.size() == 2 ? transition(ids[1] + "to" + ids[0]) : nullptr;
}

const SceneTransition* CSceneManager::getLoadingDataByFromSceneId(int id) const {
  const auto found = transitions_.lower_bound(std::to_string(id) + "to");
  // `lower_bound` gives the next key if none fits: for 6 it finds "7to2", whose first digit rules
  // it out.
  return found != transitions_.end() && found->first[0] == '0' + id ? &found->second : nullptr;
}

void CSceneManager::doTextrueByTypeAndModuleName(const std::string& type, const std::string& moduleName) {
  if (DEVICE_MEMORY_IS_ENOUGH) return;
  for (auto& file : moduleTextures(moduleName)) type == DoTextureType::Load ? CTools::loadTextureAndFrame(file) : CTools::removeTextureAndFrame(file);
}
