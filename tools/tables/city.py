#!/usr/bin/env python3
"""Writes the tables of costs, conditions and effects by level, of king levels and of guild technology. Run from the repo's root."""
import tsv

COPPER, WOOD, INGOTS, TIME, CITY, CONSTRUCTION = 10401001, 10401004, 10301007, 10301001, 10301004, 10304002
OFFICE, MARKET, SMITHY, ACADEMY, DRILL, SAWMILL, BLACK_MARKET = 10201001, 10201003, 10201006, 10201008, 10201009, 10201024, 10201025

# What a building is paid in, and its share of the main building's price and time.
BUILDINGS = {OFFICE: (WOOD, 1), MARKET: (WOOD, .5), SMITHY: (WOOD, .7), ACADEMY: (WOOD, .7), DRILL: (WOOD, .6), SAWMILL: (COPPER, .5),
             BLACK_MARKET: (COPPER, .4)}
# Attribute technologies: what they raise, and the academy level that the first level needs; each further level needs 4 more.
TECHS = {10901016: ("HERO_POWER", "攻击", 1), 10901017: ("HERO_SKILL", "防御", 1), 10901018: ("HERO_STRATEGY", "谋略", 2),
         10901019: ("HERO_INTEL", "体魄", 2), 10901020: ("HERO_LEAD", "统率", 3), 10901031: ("HERO_HIT", "命中", 3),
         10901032: ("HERO_DODGE", "闪避", 4), 10901033: ("HERO_CRIT", "暴击", 4)}
# Formations: what is paid, how much, and the academy level.
FORMATIONS = {10901081: (COPPER, 10000, 2), 10901082: (COPPER, 50000, 6), 10901083: (INGOTS, 50, 10), 10901084: (INGOTS, 100, 15),
              10901085: (INGOTS, 200, 20)}
GUILD_TECHS = {10910001: ("MONEY_YIELD", "铜币"), 10910002: ("BRONZE_YIELD", "木材"), 10910003: ("BUILD_SPEED", "建造速度")}


def rounded(amount):
    """To two leading digits, so that prices read well."""
    unit = 10 ** max(0, len(str(int(amount))) - 2)
    return int(amount / unit + .5) * unit


def number(kind, entity, level):
    """The id of a row: kind, the entity's last two digits, level."""
    return kind * 100000 + entity % 100 * 1000 + level


# --- Costs. The stores of the main building (below) always hold the price of the next level.
def costs():
    def both(entity, level, paid, amount, seconds):
        yield number(100, entity, level), entity, level, paid, amount
        yield number(101, entity, level), entity, level, TIME, seconds

    for entity, (paid, share) in BUILDINGS.items():
        for level in range(1, 101):
            yield from both(entity, level, paid, rounded(share * 2000 * level ** 2), int(98 * share * level ** 2.5))
    for entity in TECHS:
        for level in range(1, 26):
            yield from both(entity, level, COPPER, 4000 * level ** 2, 120 * level ** 2)
    for entity, (paid, amount, academy) in FORMATIONS.items():
        yield from both(entity, 1, paid, amount, 300 * academy)
    for entity in GUILD_TECHS:
        for level in range(1, 11):
            yield number(102, entity, level), entity, level, CONSTRUCTION, 1000 * level ** 2


# --- Conditions. A level without a row could never be started.
def limits():
    for entity in BUILDINGS:
        for level in range(1, 101):
            need = (OFFICE, level) if entity != OFFICE else (CITY, (level - 1) // 5 + 1) if level > 5 else (0, 0)
            yield number(100, entity, level), entity, level, *need, 0
    for entity, (_, _, academy) in TECHS.items():
        for level in range(1, 26):
            yield number(100, entity, level), entity, level, ACADEMY, academy + 4 * (level - 1), 0
    for entity, (_, _, academy) in FORMATIONS.items():
        yield number(100, entity, 1), entity, 1, ACADEMY, academy, 0
    for entity in GUILD_TECHS:
        for level in range(1, 11):
            yield number(102, entity, level), entity, level, 0, 0, 0


# --- Effects: type, what has it, label, designer's name, levels, and percentage and amount of a level.
def store(level):
    return 0, 50000 * level + 2500 * level ** 2


def copper(level):
    """In a quarter of an hour."""
    return 0, 600 * level + 10 * level ** 2


def wood(level):
    return 0, 3000 * level + 30 * level ** 2


def kept(made):
    """Ten hours' work."""
    return lambda level: (0, 40 * made(level)[1])


def steady(percent):
    return lambda level: (percent, 0)


EFFECTS = [
    ("MONEY_CAPACITY", [OFFICE], "铜币储藏上限", "MainCastle", 100, store),
    ("BRONZE_CAPACITY", [OFFICE], "木材储藏上限", "MainCastle", 100, store),
    ("MONEY_YIELD", [MARKET], "铜币产量", "Market", 100, copper),
    ("MONEY_LIMIT", [MARKET], "铜币储量", "Market", 100, kept(copper)),
    ("BRONZE_YIELD", [SAWMILL], "木材产量", "Sawmill", 100, wood),
    ("BRONZE_LIMIT", [SAWMILL], "木材储量", "Sawmill", 100, kept(wood)),
    ("EQUIP_LVUP_MAX", [SMITHY], "装备锻造等级上限", "Smithy", 100, lambda level: (0, 5 + level * 145 // 100)),
    ("ADD_WAR_MAX_HP", range(10201101, 10201109), "守军兵力上限提升百分比：", "CityBuilding", 20, lambda level: (level, 0)),
    *((kind, [tech], "全体武将" + name, "Academy", 25, lambda level: (level, 0)) for tech, (kind, name, _) in TECHS.items()),
    # what wearing the looks of a famous general brings
    ("HERO_POWER", [30010009], "攻击", "Zhangliao", 1, steady(3)),
    ("HERO_INTEL", [30010009], "体魄", "Zhangliao", 1, steady(3)),
    ("HERO_POWER", [30010008], "攻击", "Guanyu", 1, steady(8)),
    ("HERO_SKILL", [30010008], "防御", "Guanyu", 1, steady(5)),
    ("GOLD_MINE_SPEED", [30010008, 30010010], "金矿行军速度", "Pills", 1, steady(10)),
    ("HERO_STRATEGY", [30010010], "谋略", "Zhouyu", 1, steady(8)),
    ("HERO_INTEL", [30010010], "体魄", "Zhouyu", 1, steady(5)),
    ("HONOR", [30010008, 30010010], "君主经验", "Pills", 1, steady(10)),
    ("GVG_SPEED", [30010008, 30010010], "国战行军速度", "Pills", 1, steady(10)),
]


def definitions():
    for place, (kind, _, label, name, levels, values) in enumerate(EFFECTS, 1):
        for level in range(1, levels + 1):
            yield number(100, place, level), kind, level, *values(level), 0, label, name, "", "", "", 1


def effects():
    for place, (kind, owners, _, _, levels, _) in enumerate(EFFECTS, 1):
        for entity in owners:
            for level in range(1, levels + 1):
                yield f"{entity},{level},{kind}", entity, level, kind, number(100, place, level)


# --- King levels. Only what opens by level is told at the level-up.
UNLOCKS = {5: "宝石镶嵌", 7: "更换援助", 9: "武将升星", 10: "活跃度", 14: "官职", 15: "日常副本", 25: "神兵"}
FIRST_HONOR = [12, 40, 50, 70, 99]


def kings():
    for level in range(1, 101):
        honor = FIRST_HONOR[level - 1] if level <= 5 else rounded(3 * level ** 2 + level ** 3 / 10)
        yield (level, 5, honor, 5 + level // 40 * 5, UNLOCKS.get(level, ""), "君主升级", f"恭喜主公升至{level}级", 200, 1500 * level,
               20000 * level, level, 50, 10000, 150, 2, 2, 0, 1000, 30, 50, 1, "")


# --- Guild technology: five steps a level, filled by donations.
def steps():
    for entity, (kind, name) in GUILD_TECHS.items():
        for level in range(11):
            span = 1200 + 4200 * level
            for step in range(1, 6):
                percent, amount = step if level == 0 else 10 * level + 2 * step, 0
                text = f"升级增加{percent}%{name}"
                if kind == "BUILD_SPEED":
                    percent, amount = 0, 5 * level + step
                    text = f"升级增加{amount}点{name}"
                yield (number(100, entity, 5 * level + step), entity, level, step, span * (step - 1), span * step, percent, amount, kind,
                       text)


tsv.write("main/EntityConsume", "id*:int entId:int level:int needEntId:int needEntNum:int", costs())
tsv.write("main/Enumer", "enumId*:text enumGroup:text enumValue:int orderBy:int enumDesc:text",
          ((f"RANGE_CEIL_LV{level}", "RANGE_CEIL_CHANGE", 25 + 25 * level, level, "") for level in range(1, 101)))
tsv.write("main/EntityLimit", "id*:int entId:int level:int needEntId:int needLevel:int leastNum:int", limits())
tsv.write("main/EffectDefine", "effId*:int effTypeId:text level:int para1:int para2:int para3:int effDesc:text effName:text "
          "buffName:text serviceName:text iconPath:text target:int", definitions())
tsv.write("main/EntityEffect", "Id*:text entId:int level:int effTypeId:text effId:int", effects())
tsv.write("main/LvParaLimit", "Id*:int troopHero:int honor:int lvHpNum:int unlock:text tipTitle:text tipContent:text "
          "actionPointLimit:int armyNumLimit:int expPointLimit:int heroLvLimit:int heroNumLimit:int honorLimit:int hpPointLimit:int "
          "perActPoint:int perHpPoint:int perTactic:int tacticLimit:int timeActPoint:int timeHpPoint:int troopNum:int guide:text", kings())
tsv.write("main/GuildTechExpProgress", "Id*:int EntId:int level:int step:int minExp:int maxExp:int para1:int para2:int effTypeId:text "
          "techDes:text", steps())
