"""Missions with their conditions: chains that each begin where the one before has opened them.

Kinds of condition (octType), all told by the player's state: QCT_PassOne stage `entId` passed; QCT_BuildingLv building `entId`
at level `entNum`; and at least `entNum` of QCT_UserLv king levels, QCT_HeroLv levels of the best hero, QCT_HeroNum heroes,
QCT_Tower floors passed, QCT_Friend friends, QCT_Guild guilds joined; QCT_Arena is a rank no worse than `entNum`. The best hero's
QCT_Equip pieces worn, QCT_Gem gems, QCT_Star stars, QCT_Fate fates in force; QCT_EquipLv levels of the best piece, QCT_Tech
technologies, QCT_Donate donations to the guild, QCT_UseItem items used, QCT_GoldBase bases built at a gold mine.
"""
from tsv import read, write

CAMPAIGN, CITY = 101, 102
COPPER, WOOD, PROSPERITY, STAMINA, SILVER = "money", "meta", "rangeValue", "userHp", "silver"
RECRUIT, REFINE, SWEEP, STAR, TOWER_TOKEN = 30010007, 30010004, 30010034, 30010003, 30010006
BOOKS, SPEEDS, EDICTS = range(30010063, 30010067), [30010062, 30010029, 30010078, 30010030, 30010073], range(30021001, 30021006)
OFFICE_CARDS = [30010076, 30010067]  # speed up the governor's residence
GEMS = {5: 33010101, 8: 33010401, 10: 33010701}  # by king level: the first ones to set

chapters = {int(row["id"]): row["name"] for row in read("main/riskparentscene")}
stages = {int(row["Id"]): row for row in read("main/riskscene")}
missions, conditions = [], []


def wealth(level):
    """Copper or wood worth having at that king level."""
    level = max(2, min(level, 100))
    amount = int(60 * level ** 2 + 2.4 * level ** 3)
    unit = 10 ** (len(str(amount)) - 2)
    return amount // unit * unit


def mission(id, parent, group, name, target, text, jump, condition, awards):
    """One mission; `condition` is octType, entId, entNum, `awards` are pairs of an item or a kind of Missionaward and a number."""
    awards = [("item", kind, number) if isinstance(kind, int) else (kind, 0, number) for kind, number in awards]
    awards += [(0, 0, 0)] * (4 - len(awards))
    missions.append([id, name, target, 0, 0, 0, text, group, "QTYPE_MAIN" if group == CAMPAIGN else "QTYPE_INTERIOR",
                     *(cell for cells in zip(*awards) for cell in cells), jump, id, 0, 0, 0, parent, 0, "renwu.png", 1, 1, 0])
    conditions.append([id, *condition, ""])
    return id


def rising(kinds, step, steps):
    """The kind that fits so far along a chain: small ones first, the largest at its end."""
    return kinds[min(step * len(kinds) // steps, len(kinds) - 1)]


# --- The campaign: two stages a chapter, more at the start where features open.
EARLY = {1: (1, 3, 5, 8, 10), 2: (3, 5, 7, 9, 10), 3: (2, 5, 7, 10)}
passed = {0: 0}  # stage to its mission


def campaign(first, parent, elite):
    own = [chapter for chapter in sorted(chapters) if (chapter > 1000) == elite]
    for step, chapter in enumerate(own):
        number = chapter % 1000
        for place in ((10,) if elite else EARLY.get(number, (5, 10))):
            stage = 100 * chapter + place
            closing = place == 10
            name = chapters[chapter] if closing else stages[stage]["name"]
            awards = [(COPPER, wealth(3 * number + (2 if closing else 0))), (rising(EDICTS, step, len(own)), 2 if closing else 1)]
            awards += [(STAR if elite else RECRUIT, 5 if elite else 2)] if closing else [(SWEEP, 2)]
            if closing and not elite and number <= 5:
                awards.append((STAMINA, 20))
            parent = mission(first, parent, CAMPAIGN, "精英·" + name if elite else name,
                             f"通关{'精英' if elite else '普通'}战役第{number}章第{place}关", stages[stage]["des"], 9002 if elite else 9001,
                             ("QCT_PassOne", stage, 1), awards)
            passed[stage] = parent
            first += 1


campaign(10100001, 0, False)
campaign(10110001, passed[302], True)

# --- Chains of one kind each: first id, the stage whose mission opens it, group, name, target, text, jump, condition, award, steps.
LEVELS = (5, 8, 10, 15, 20, 25, 30, 35, 40, 45, 50, 60, 70, 80, 90, 100)
RESIDENCE, MARKET, ACADEMY, SMITHY, SAWMILL = 10201001, 10201003, 10201008, 10201006, 10201024


def building(first, stage, entity, name, target, text, award):
    return first, stage, CITY, name, target + "达到{}级", text, 0, ("QCT_BuildingLv", entity), award, LEVELS


CHAINS = [
    (10120001, 310, CAMPAIGN, "勇闯真武阁", "真武阁通过第{}层", "真武阁中历代名将镇守，层层皆是强敌。登得越高，所得越丰。", 2001,
     ("QCT_Tower", 0), lambda step, steps: (TOWER_TOKEN, 2), (5, 10, 15, 20, 30, 40, 50, 60, 80, 100, 120, 150)),
    (10130001, 207, CAMPAIGN, "竞技扬名", "竞技场进入前{}名", "校场之上，各路诸侯一较高下。击败排名更高的对手，让天下人记住主公的名号。", 6001,
     ("QCT_Arena", 0), lambda step, steps: (SILVER, 200 * (step + 1)), (5000, 3000, 1000, 500, 200, 100, 50, 20, 10, 1)),
    building(10200001, 0, RESIDENCE, "扩建太守府", "太守府", "太守府乃一城之根本，太守府不兴，百业难举。命工匠扩建太守府，方能令城池更上一层。",
             lambda step, steps: (rising(SPEEDS, step, steps), 2)),
    building(10210001, 0, MARKET, "兴旺市场", "市场", "商贾云集，则铜币自来。扩建市场，可以收取更多铜币。", lambda step, steps: (WOOD, wealth(LEVELS[step]))),
    building(10220001, 0, SAWMILL, "开拓伐木场", "伐木场", "筑城造械，皆需良木。扩建伐木场，可以收取更多木材。", lambda step, steps: (REFINE, 5 * (step + 1))),
    building(10230001, 203, ACADEMY, "钻研计略", "计略府", "运筹帷幄之中，决胜千里之外。扩建计略府，可以研究更高深的科技。", lambda step, steps: (rising(BOOKS, step, steps), 5)),
    building(10240001, 209, SMITHY, "精炼神兵", "铁匠铺", "工欲善其事，必先利其器。扩建铁匠铺，可以将装备强化到更高的等级。", lambda step, steps: (REFINE, 20 * (step + 1))),
    (10250001, 0, CITY, "威望日隆", "君主等级达到{}级", "主公威望日隆，四方豪杰自会望风来投。征战战役是提升君主等级最快的途径。", 9001,
     ("QCT_UserLv", 0), lambda step, steps: (RECRUIT, 2 + step // 3), LEVELS),
    (10260001, 101, CITY, "勤练武艺", "任意武将达到{}级", "千军易得，一将难求。使用经验书勤加操练，武将方能独当一面。", 1001,
     ("QCT_HeroLv", 0), lambda step, steps: (rising(BOOKS, step, steps), 5), LEVELS),
    (10270001, 101, CITY, "广纳贤才", "拥有{}名武将", "得人者得天下。前往招贤馆招募武将，共谋大业。", 5001,
     ("QCT_HeroNum", 0), lambda step, steps: (RECRUIT, 3), (2, 3, 5, 8, 10, 12, 15, 18, 20, 25, 30)),
    (10280001, 110, CITY, "广交好友", "拥有{}名好友", "乱世之中，多一位朋友便多一条出路。好友之间可以互赠体力，彼此照应。", 7001,
     ("QCT_Friend", 0), lambda step, steps: (STAMINA, 10), (1, 5, 10, 20)),
    (10290001, 307, CITY, "志同道合", "加入{}个公会", "独木难支，众志成城。加入公会，与志同道合之士并肩征战天下。", 8001,
     ("QCT_Guild", 0), lambda step, steps: (SILVER, 500), (1,)),
]
for first, stage, group, name, target, text, jump, (kind, entity), award, steps in CHAINS:
    parent = passed[stage]
    for step, number in enumerate(steps):
        level = 5 * (step + 1) if kind in ("QCT_Arena", "QCT_Friend", "QCT_Guild") else number
        awards = [(COPPER, wealth(level)), award(step, len(steps))]
        if kind == "QCT_BuildingLv":
            awards.append((PROSPERITY, 10 * (step + 1)))
        if entity == RESIDENCE:
            awards.append((rising(OFFICE_CARDS, step, len(steps)), 2))
        if kind == "QCT_UserLv" and number in GEMS:
            awards.append((GEMS[number], 1))
        parent = mission(first + step, parent, group, name, target.format(number), text, jump, (kind, entity, number), awards)

# --- One of a kind, where a screen opens: id, the mission before it, name, target, text, jump, condition, award.
KING = 10250001  # the chain of king levels: 5, 8, 10
SINGLES = [
    (10300001, passed[105], "披坚执锐", "一名武将穿戴2件装备", "工欲善其事，必先利其器。打开星级宝箱，便有趁手的装备。", 1002, ("QCT_Equip", 0, 2), (REFINE, 10)),
    (10300002, KING, "宝石耀锋芒", "一名武将镶嵌1颗宝石", "宝石入甲，如虎添翼。将新得的宝石镶嵌给武将吧。", 1003, ("QCT_Gem", 0, 1), (RECRUIT, 2)),
    (10300003, KING + 2, "更上层楼", "一名武将升至1星", "良将亦须磨砺。武将升星之后，成长与技能皆有长进。", 1004, ("QCT_Star", 0, 1), (STAR, 5)),
    (10300004, passed[110], "同袍之谊", "激活一名武将的情缘", "志同道合之人并肩作战，武艺更胜平日。", 1005, ("QCT_Fate", 0, 1), (RECRUIT, 3)),
    (10300005, passed[209], "千锤百炼", "一件装备强化到5级", "铁匠铺炉火正旺，将武将的装备强化一番吧。", 3001, ("QCT_EquipLv", 0, 5), (REFINE, 20)),
    (10300006, passed[203], "格物致知", "在计略府研究1项科技", "计略府中藏书万卷，研习科技可令全军受益。", 4001, ("QCT_Tech", 0, 1), (BOOKS[1], 3)),
    (10300007, 10290001, "众志成城", "在公会捐献1次", "公会兴盛，人人有责。略尽绵力，便可共享其利。", 8002, ("QCT_Donate", 0, 1), (SILVER, 300)),
    (10300008, passed[101], "清点行囊", "使用1件背包中的物品", "各方赠礼都收在背包之中，主公不妨打开看看。", 10001, ("QCT_UseItem", 0, 1), (BOOKS[0], 5)),
    (10300009, passed[307], "逐鹿金矿", "在金矿筑城1次", "金矿乃兵家必争之地。择一处采集点筑城，便可坐收其利。", 11001, ("QCT_GoldBase", 0, 1), (SPEEDS[1], 2)),
]
for id, parent, name, target, text, jump, condition, award in SINGLES:
    mission(id, parent, CITY, name, target, text, jump, condition, [(COPPER, wealth(10)), award])

award_columns = " ".join(f"{cell.replace(':', f'{i}:')}" for cell in ("awardType:any", "awardId:int", "awardNum:int") for i in range(1, 5))
write("main/Mission", f"""Id*:int missionName:text missionCompleteDesc1:text missionCompleteDesc2:any missionCompleteDesc3:any missionCompleteDesc4:any
      missionDesc:text missionChildType:int missionType:text {award_columns} jumpID:int missioncompleteId1:int missioncompleteId2:int
      missioncompleteId3:int missioncompleteId4:int parentMissionId:int award:int icon:text limitCount:int missionHardLevel:int
      missionLevel:int""", missions)
write("main/MissionLimit", "Id*:int octType:text entId:int entNum:int entType:text", conditions)
