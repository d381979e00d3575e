#pragma once
#include <string_view>
#include <unordered_map>
#include <vector>

/// The fields that answers repeat of their requests, by request. Where an answer leaves one out, what was asked for holds.
inline const std::unordered_map<std::string_view, std::vector<const char*>> kRepeats{
    {"ApplyFriend", {"targetUserId"}},
    {"BuyHalfItem", {"dayNum"}},
    {"BuyItem", {"shopId", "num"}},
    {"BuyResource", {"type"}},
    {"ChangeAidNpc", {"npcId"}},
    {"ChangeCountry", {"countryId"}},
    {"ChangeGuildQQGroup", {"guildGroup"}},
    {"ChangeSignature", {"signature"}},
    {"ChangeUserName", {"userName"}},
    {"CheckUserInGold", {"goldMineId", "userId"}},
    {"DelMail", {"msgIds"}},
    {"DiscardHeroCard", {"entIds"}},
    {"EnterGoldMine", {"goldMineId"}},
    {"GainRiskPassAward", {"pid"}},
    {"GetCashPresentView", {"presentType"}},
    {"GetFief", {"cityId", "fiefId"}},
    {"GetSeasonRank", {"rankType"}},
    {"GetUserAtlas", {"type"}},
    {"GetWarRank", {"type"}},
    {"HireHero", {"type"}},
    {"KickGuildMember", {"targetUserId"}},
    {"PkFief", {"cityId", "fiefId"}},
    {"ReleaseFromBlack", {"targetUserId"}},
    {"RemoveFriend", {"targetUserId"}},
    {"SellHeroChip", {"entId"}},
    {"SellHeros", {"heroIds"}},
    {"ShowFiefs", {"cityId"}},
    {"UpdatTroop", {"troop"}},
    {"UpdateNotice", {"notice"}},
};
