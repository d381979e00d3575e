#pragma once
#include "game/Logic/Scenes.h"

/// Stands in for the scene manager and changes no scene. A test overrides what it wants to hear of.
struct StillScenes : qel::Scenes {
  int getCurRunningSceneId() const override { return qel::SceneId::Main_City; }
  int getSceneNum() const override { return 2; }
  std::string getCurLoadingId() const override { return ""; }
  bool canGoTo(int) const override { return true; }
  void pushSceneWithLoading(int, const Value&) override {}
  void replaceSceneWithLoading(int, const Value&) override {}
  void replaceScene(int) override {}
  void popToRootScene() override {}
};
