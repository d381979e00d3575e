#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Ref.h"
#include "engine/Value.h"
#include "game/Logic/Constants.h"

/// What screens leave for one another: which hero or tab to open next, which layers are open. A value stays until its
/// reader clears it; 0, "" and nothing stand for "no wish". A layer that has closed reads as an empty handle.
class ParameterBoard {
 public:
  // The hero detail screen: whom it shows and on which tab ("attribute", "equip", "diamond", "up", "group").
  void setHeroInfoParameter(int64_t heroId, const std::string& tab = "");
  void setHeroInfoParameterTagType(const std::string& tab) { tagType_ = tab; }
  int64_t getHeroInfoParameterHeroID() const { return heroID_; }
  const std::string& getHeroInfoParameterTagType() const { return tagType_; }
  void DelHeroInfoParameter() { heroID_ = 0, tagType_.clear(); }

  // Open layers; an empty handle keeps the one before. Take them as what they are: `getX().as<CMainCityLayer>()`.
  void setPMainCityParameterObject(const Ref<Node>& layer) { keep(MainCity_, layer); }
  void setActiveParameterObject(const Ref<Node>& layer) { keep(CActive_, layer); }
  void setSevenDayParameterObject(const Ref<Node>& layer) { keep(sevenDay_, layer); }
  void setPresentParameterObject(const Ref<Node>& layer) { keep(Present_, layer); }
  void setDailyActParameterObject(const Ref<Node>& layer) { keep(CDailyAct_, layer); }
  void setTaskParameterObject(const Ref<Node>& layer) { keep(CTask_, layer); }
  void setPubParameterObject(const Ref<Node>& layer) { keep(CPub_, layer); }
  const Ref<Node>& getMainCityParameterObject() const { return MainCity_; }
  const Ref<Node>& getActiveParameterObject() const { return CActive_; }
  const Ref<Node>& getSevenDayParameterObject() const { return sevenDay_; }
  const Ref<Node>& getPresentParameterObject() const { return Present_; }
  const Ref<Node>& getDailyActParameterObject() const { return CDailyAct_; }
  const Ref<Node>& getTaskParameterObject() const { return CTask_; }
  /// The layer that hosts the tavern.
  const Ref<Node>& getPubParameterObject() const { return CPub_; }

  /// Where the main city goes on at its next refresh: a member of `qel::AutoSwithType`.
  int autoSwithType = qel::AutoSwithType::NONE;
  void setAutoSwith(int type) { autoSwithType = type; }

  /// 2: the guild screen opens on its second tab.
  void setGuildType(int type = 0) { guildType_ = type; }
  int getGuildType() const { return guildType_; }
  /// 2: the campaign opens on its elite tab.
  void setRiskType(int type = 0) { RiskType_ = type; }
  int getRiskType() const { return RiskType_; }
  /// The tab of the next world map: 1 country war, 3 gold mine.
  void setBigMapType(int type = 0) { BigMapType_ = type; }
  int getBigMapType() const { return BigMapType_; }
  /// The city whose panel the world map opens.
  void setOpenCityId(int64_t id = 0) { wwOpeningCityId_ = id; }
  int64_t getOpenCityId() const { return wwOpeningCityId_; }
  /// The king's level before a sweep or the use of an item: the present one unless given.
  void setRiskSweepPreUsrLv(std::optional<int64_t> usrLv = {});
  int64_t getRiskSweepPreUsrLv() const { return preUsrLv_; }
  /// The total fight power shown last; nothing before the first.
  void setOldFightPower(std::optional<int64_t> power) { oldPower_ = power; }
  const std::optional<int64_t>& getOldFightPower() const { return oldPower_; }
  /// The login's reply for an account without a role.
  void setCreateUserData(const Value& reply);
  const Value& getCreateUserData() const { return CreateUserData_; }

  // Lines {`type`, `words`} for the broadcast bar that came before there was a main city, which takes them out.
  void SetMessageCache(const Value& line) { MessageCache_.push_back(line); }
  std::vector<Value>& getMessageCache() { return MessageCache_; }

  // Tips of gained items, held back while an animation runs.
  void setBanItemSysTips(bool held = false) { BanItemTips_ = held; }
  bool getBanItemSysTips() const { return BanItemTips_; }
  /// Keeps a tip {`TipsType` "item" or "Army", `list`}.
  void setItemListCache(const Value& tip);
  /// Shows the tips held back, in order.
  void doItemListCache();
  void clearItemListCache() { itemTipsCache_.clear(); }

 private:
  static void keep(Ref<Node>& place, const Ref<Node>& layer) {
    if (layer) place = layer;
  }
  int64_t heroID_ = 0, wwOpeningCityId_ = 0, preUsrLv_ = 0;
  std::string tagType_;
  Ref<Node> MainCity_, CActive_, sevenDay_, Present_, CDailyAct_, CTask_, CPub_;
  int guildType_ = 0, RiskType_ = 0, BigMapType_ = 0;
  std::optional<int64_t> oldPower_;
  Value CreateUserData_;
  std::vector<Value> MessageCache_, itemTipsCache_;
  bool BanItemTips_ = false;
};
