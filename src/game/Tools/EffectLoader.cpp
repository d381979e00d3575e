/*
 * Turns catalogue entries into effects that can be played: createEffect builds the nodes and
 * returns a hidden handle, which then starts, stops or removes them. A timeline entry plays on a
 * layout loaded for it or on a node already there, a skeleton entry gets a new figure, and a group
 * is a handle full of handles that passes each call on to its members.
 */
#include "game/Tools/EffectLoader.h"

#include <stdexcept>

#include "engine/layout/Layouts.h"
#include "game/Tools/TextTools.h"

namespace {
// Goes down one level per name. Timelines are spared because they are children too and must go on
// running. A name that isn't found ends the walk with its level already hidden.
void showOnly(Node& root, const std::string& path) {
  Node* node = &root;
  for (auto& name : TextTools::split(path, ",")) {
    for (auto& child : node->children())
      if (child->name() != name && !dynamic_cast<Timeline*>(child.get())) child->setVisible(false);
    node = node->child(name);
    if (!node) return;
  }
}

/// Puts a new effect where its entry says.
Ref<Node> place(const Effect& effect, Node& parent, std::unique_ptr<Node> made) {
  const Ref<Node> node = parent.add(std::move(made), effect.zOrder.value_or(0));
  // With the anchor at (0.5, 0.5) and an offset of (0, 2.5) the effect sits at (0.5, 3), three
  // parent heights above the lower edge.
  node->setPositionFraction(parent.anchor() + effect.offset);
  return node;
}

/// The timeline for a node that is part of a layout: another one of that layout, so that several effects can play on it.
Ref<Timeline> timelineFor(Node& node, const std::string& file) {
  // The nearest layout at or above the node lends a copy, which is hung on that layout and not on
  // the node.
  for (Node* layout = &node; layout; layout = layout->parent())
    if (const auto timeline = Timeline::of(*layout)) return layout->add(timeline->copy()).as<Timeline>();
  // No layout above has a timeline, so one is taken out of a fresh copy of the file; the rest of
  // that copy is dropped. Null if the file has none.
  const auto layout = layouts::make(file);
  const auto timeline = Timeline::of(*layout);
  return timeline ? node.add(timeline->detach()).as<Timeline>() : nullptr;
}
}  // namespace

EffectHandle& EffectHandle::start(std::optional<bool> loop, const EventHandler& eventHandler) {
  for (auto& member : members) member.start();
  // Groups and empty handles end here. An empty handle has no config, so this must stay ahead of
  // the first look at `config`.
  if (!node) return *this;
  node->setVisible(true);
  const bool again = loop.value_or(config->loop);
  // The clip is tried first; without one, or if it can't be played, the frame range runs instead.
  // Catalogue entries leave both frames at 0 and so fall back to the whole timeline.
  if (action) {
    if (config->ani.empty() || !action->play(config->ani, again))
      action->play(config->frameStart, config->frameEnd ? config->frameEnd : action->lastFrame(), again);
  } else if (const auto figure = node.as<Skeleton>()) {
    if (eventHandler) figure->setListener(eventHandler);
    figure->play(config->ani, again);
  }
  return *this;
}

EffectHandle& EffectHandle::stop() {
  for (auto& member : members) member.stop();
  if (!node) return *this;
  node->setVisible(false);
  if (action) action->stop();
  else if (const auto figure = node.as<Skeleton>()) figure->stop();
  return *this;
}

void EffectHandle::remove() {
  // The list is emptied before its members go, so a second call finds none.
  for (auto& member : std::exchange(members, {})) member.remove();
  // The timeline may hang on a layout above the node, where removing the node wouldn't reach it.
  // The node goes as well, even one that the caller passed in.
  if (action) action->remove();
  if (node) node->remove();
}

EffectHandle EffectLoader::createEffect(const std::string& name, Node* parent, Node* node) const {
  const auto effect = effects.find(name);
  if (effect == effects.end()) throw std::invalid_argument("effect: error config not found!");
  return createEffect(effect->second, parent, node);
}

EffectHandle EffectLoader::createEffect(const Effect& effect, Node* parent, Node* node) const {
  // The handle keeps its own copy of the entry, so later changes to the catalogue don't reach it.
  EffectHandle handle{std::make_shared<Effect>(effect)};
  if (effect.type == Effect::Group) {
    for (auto& member : effect.list) {
      // A member is either a name to look up or an entry in place; the overload is chosen by its
      // type. Members get the parent but never the node.
      auto made = std::visit([&](auto& entry) { return createEffect(entry, parent); }, member);
      if (made) handle.members.push_back(std::move(made));
    }
    // A group that made nothing counts as an empty handle, which an outer group then leaves out.
    return handle.members.empty() ? EffectHandle() : handle;
  }
  // Only a timeline can use a node that is there already; a skeleton ignores it and needs a
  // parent.
  if (effect.type == Effect::Timeline && node) {
    handle.node = node;
    handle.action = timelineFor(*node, effect.file);
  } else if (!parent) {
    throw std::invalid_argument("effect: error!");
  } else if (effect.type == Effect::Timeline) {
    handle.node = place(effect, *parent, layouts::make(effect.file));
    handle.action = Timeline::of(*handle.node);
  } else {
    handle.node = place(effect, *parent, make<Skeleton>(effect.file + ".json"));
  }
  showOnly(*handle.node, effect.path);
  handle.node->setVisible(false);
  return handle;
}

void EffectLoader::load() {
  const auto timeline = [&](const std::string& name, const std::string& file, const std::string& ani, const std::string& path = "") {
    effects[name] = {.type = Effect::Timeline, .file = "res/" + file + ".csb", .ani = ani, .loop = true, .path = path};
  };
  timeline("BirdFly", "bigBird_Node", "bigbird");
  timeline("BirdFlyNode", "MainCityLayer", "bird_node");
  timeline("HorseMan", "horseMan_Node", "horseman");
  timeline("HorseManNode", "MainCityLayer", "horseman_node");
  timeline("Smithy1", "smithy_1_Node", "smity_1");
  timeline("Smithy2", "smithy_2_Node", "smity_2");
  timeline("NormalFlag", "flag_Node", "flag_npc");
  timeline("WW_NPCFlag", "WW_effect_NPCflag_Node", "npc", "npc");
  timeline("MainCity_Wave", "water_Node", "water");
  const char* const countries[] = {"wu", "wei", "shu", "lv", "yuan"};
  // For i = 3 the word is "shu": CountryFlag_3 plays "flag_shu" and keeps countryFlag_Sprite_3 in
  // sight, WW_CountryFlag_3 uses "shu" for both.
  for (int i = 1; i <= 5; i++) {
    const std::string word = countries[i - 1], id = std::to_string(i);
    timeline("CountryFlag_" + id, "countryFlag_Node", "flag_" + word, "countryFlag_Sprite_" + id);
    timeline("WW_CountryFlag_" + id, "WW_effect_flag_Node", word, word);
  }

  const auto figure = [&](const std::string& name, const std::string& file, const std::string& ani, std::optional<int> z = {}, Vec2 offset = {}) {
    effects[name] = {.file = "res/effect_plist/" + file, .ani = ani, .loop = true, .zOrder = z, .offset = offset};
  };
  figure("WW_CityWallUpgrade", "zhuCheng_ChengChiShenJi", "fire", -1, {0, 2.5f});
  figure("TOP_ShiningIcon", "zhuCheng_HuoBilan", "fire", 1);
  figure("WW_RiskEntry", "UI_PVERisk", "fire", -1, {0, 2});
  figure("WW_RiskHand", "UI_XinShouYinDao", "animation", 1);
  figure("WW_BuildingUpgrading", "zhuCheng_ZhuChenJiZhuShenJi", "fire1", -1);
  figure("TOWER_TiaoZhan", "UI_tiaozhan", "fire");
  figure("TryVipBuilder", "neizheng_VIPdianjishiyong", "play01");
  figure("CityWallUpgrade", "PingMuTeXiao", "pingmutexiao", -1);
  effects["CityWallUpgrade"].loop = false;
  figure("FirstRechargeAni", "shouchong", "shouchong");
  figure("MainCity_lingqushenbing", "lingqushenbing", "lingqushenbing", -1);
}
