"""Goods that follow a rule: equipment with its fragments and what the smithy asks for it, gems and medals, hero fragments.

Run from the repo's root, after heroes.py. In Item it renews the ids 31..., 3201... and 33... and keeps all others.
"""
from tsv import read, replace, write

REFINE_STONE, PURPLE_STONE, BLUE_STONE, HERO_SOULS = 30010004, 30010057, 30010077, 30010005

POWER, SKILL, INTEL, STRATEGY, LEAD = "HERO_POWER", "HERO_SKILL", "HERO_INTEL", "HERO_STRATEGY", "HERO_LEAD"

HELMET, ARMOUR, WEAPON, BOOTS, TRINKET, BOOK = range(1, 7)

# grade: colour, highest level, main attribute and its growth, second attribute and its growth
GRADES = {
    5: (2, 15, 30, 1, 10, 0.5),
    10: (2, 15, 60, 2, 20, 1),
    20: (3, 30, 150, 4.6, 50, 1.5),
    30: (4, 60, 300, 8.4, 100, 2.8),
    40: (5, 100, 510, 12.6, 170, 4.2),
    50: (5, 100, 660, 15.6, 220, 5.2),
    60: (6, 150, 960, 21, 320, 7),
}

HORSE, FOOT, BOW, SAGE = 10110501, 10110502, 10110503, 10110504

SLOT_TEXT = {HELMET: "护住头面的战盔。", ARMOUR: "贴身而制的甲衣。", WEAPON: "临阵杀敌的兵刃。", BOOTS: "行军奔走的战靴。",
             TRINKET: "随身佩戴的饰物。", BOOK: "置于案头的书卷。"}
MAIN = {HELMET: INTEL, ARMOUR: SKILL, WEAPON: POWER, BOOTS: STRATEGY, TRINKET: INTEL, BOOK: STRATEGY}
STONE = {TRINKET: BLUE_STONE, BOOK: PURPLE_STONE}

# grade, second attribute, where its fragments are found, a sentence on the series, its pieces from helmet to book
SERIES = [
    (5, POWER, "", "寻常百姓家的物件，聊胜于无。", "粗布头巾 粗布短衣 木柄短刀 草编履 桃木佩 蒙学杂抄"),
    (10, SKILL, "1", "寻常货色中的上品。", "熟皮盔 熟皮甲 环首刀 牛皮靴 青铜佩 百家杂抄"),
    (20, INTEL, "1,4", "市面上难得一见的佳品。", "铁叶盔 铁叶甲 百炼刀 铁底靴 白玉佩 战国策"),
    (20, POWER, "1,4", "选精钢所铸，寒光逼人。", "精钢盔 精钢甲 点钢枪 追风靴"),
    (30, POWER, "2,15", "虎贲之士方可佩带。", "虎头盔 虎头铠 龙泉剑 虎头靴"),
    (40, POWER, "21,22", "青鳞层叠，隐有龙吟之声。", "青龙盔 青龙铠 青龙刀 青龙靴 青龙佩"),
    (40, SKILL, "23,24", "白虎主杀伐，披之者令敌胆寒。", "白虎盔 白虎铠 白虎戟 白虎靴 白虎佩"),
    (40, STRATEGY, "25,26", "赤羽如焰，来去如风。", "朱雀冠 朱雀袍 朱雀剑 朱雀履 朱雀佩"),
    (40, INTEL, "27,28", "龟蛇相缠，坚不可摧。", "玄武盔 玄武铠 玄武锤 玄武靴 玄武佩"),
    (50, POWER, "29,30", "麒麟现世，必有明主。", "麒麟盔 麒麟铠 麒麟枪 麒麟靴 麒麟佩"),
    (50, SKILL, "31,32", "飞熊入梦，将星临门。", "飞熊盔 飞熊铠 飞熊斧 飞熊靴"),
    (50, STRATEGY, "33,34", "鸾凤和鸣，百步之外可取上将。", "鸾凤冠 鸾凤袍 鸾凤弓 鸾凤履"),
    (50, INTEL, "35,36", "烛龙开目，昼夜为之更替。", "烛龙冠 烛龙袍 烛龙扇 烛龙履 烛龙佩"),
    (60, POWER, "15,37", "曾随无双之将横扫天下。", "武神盔 武神铠 霸王枪 武神靴 传国玉玺"),
    (60, STRATEGY, "15,37", "剑出鞘时，天地为之一肃。", "- - 倚天剑"),
]
ARMY = {"麒麟枪": HORSE, "飞熊斧": FOOT, "鸾凤弓": BOW, "烛龙扇": SAGE}

# Books that teach a skill. Torn ones (grade 30) teach it half as well as whole ones (grade 50): number of the skill, both names.
BOOKS = [(1, "孙子残卷", "孙子兵法"), (2, "吴子残卷", "吴子兵法"), (3, "六韬残卷", "六韬"), (4, "三略残卷", "三略"), (5, "司马残卷", "司马法"),
         (6, "尉缭残卷", "尉缭子"), (7, "阴符残卷", "太公阴符"), (8, "鬼谷残卷", "鬼谷子"), (9, "孟德残卷", "孟德新书"), (12, "孙膑残卷", "孙膑兵法")]
# the arts of the four great weapons (grade 60), each for one troop type
ARTS = [(24010101, HORSE, "方天戟谱"), (24010301, FOOT, "丈八矛谱"), (24010401, BOW, "万石弓谱"), (24010501, SAGE, "白羽扇谱")]

GEMS = [("攻敏", POWER, STRATEGY), ("攻防", POWER, SKILL), ("攻体", POWER, INTEL), ("防攻", SKILL, POWER), ("防体", SKILL, INTEL),
        ("防敏", SKILL, STRATEGY), ("体攻", INTEL, POWER), ("体防", INTEL, SKILL), ("敏攻", STRATEGY, POWER), ("敏体", STRATEGY, INTEL)]
MEDALS = [("统攻", LEAD, POWER), ("统防", LEAD, SKILL), ("统体", LEAD, INTEL), ("统敏", LEAD, STRATEGY)]
NAMES = {POWER: "攻击", SKILL: "防御", INTEL: "体魄", STRATEGY: "谋略", LEAD: "统率"}


def item(id, name, desc, color, type, childType, effectDesc="", icon=None, stack=1, sell=0, pay=0, resolve=0, instCur=0, origin="",
         sources=""):
    return [id, name, desc, effectDesc, icon or f"item_icon_id{id}", color, type, childType, 1, stack, 0, sell, pay, resolve, instCur,
            origin, sources, 0]


def pieces():
    """Every piece: id, its fragment's id, fragments needed (0: has none), slot, grade, name, second attribute, troop type, skill, sources, text."""
    serial = {}
    for grade, second, sources, text, names in SERIES:
        for slot, name in enumerate(names.split(), 1):
            if name == "-":
                continue
            plain = slot <= BOOTS
            tier = {5: 1, 10: 2, 20: 2, 30: 3, 40: 4, 50: 4, 60: 5}[grade] if plain else min(grade // 5, 2)
            family = f"1{slot}" if plain else f"2{slot - BOOTS}"
            n = serial[family, tier] = serial.get((family, tier), 0) + 1
            fragment = f"313{slot}{tier}" if plain else f"314{slot - BOOTS}{tier + 1}"
            need = {5: 0, 10: 5 if slot == TRINKET else 10, 20: 10 * n if plain else 15, 30: 40, 40: 50, 50: 80, 60: 150}[grade]
            yield (int(f"31{family}{tier}{n:03}"), int(f"{fragment}{n:03}"), need, slot, grade, name, second, ARMY.get(name, 0), 0, sources,
                   SLOT_TEXT[slot] + text)
    for n, (skill, torn, whole) in enumerate(BOOKS):
        text = "研读此书，可悟一门临阵技法。"
        yield 31232101 + n, 31632001 + n, 40, BOOK, 30, torn, SKILL, 0, 21000001 + skill * 100, "2", "书页残缺，要义犹存。" + text
        yield 31232001 + n, 31532001 + n, 80, BOOK, 50, whole, SKILL, 0, 22000001 + skill * 100, "5", "字字珠玑，历代名将案头必备。" + text
    for n, (skill, army, name) in enumerate(ARTS):
        yield 31223001 + n, 31424001 + n, 150, BOOK, 60, name, POWER, army, skill, "37", "神兵之主亲手所录，得其神髓者可敌万人。"


def equipment():
    """Writes the pieces and what they are made of; returns the items."""
    fates = {}  # by piece
    for fate in read("hero/HeroFate"):
        if fate["type"] == "2":
            fates.setdefault(int(fate["reqIds"]), []).append(fate["Id"])
    items, equips, composes = [], [], []
    for id, fragment, need, slot, grade, name, second, army, skill, sources, text in pieces():
        color, top, main, growth, main2, growth2 = GRADES[grade]
        first = STRATEGY if army == SAGE else MAIN[slot]
        if second == first:
            second = SKILL if first == POWER else POWER
        items.append(item(id, name, text, color, 6, 60 + slot, stack=0, sell={5: 100, 10: 500, 20: 2000}.get(grade, 0), resolve=int(color >= 5)))
        equips.append([id, f"{first},{main},{growth},A;{second},{main2},{growth2},A", top, grade, army, ",".join(fates.get(id, [])), skill])
        if need:
            items.append(item(fragment, name + "碎片", f"集齐{need}个，可在铁匠铺合成{name}。", color, 61, 661, effectDesc=text,
                              icon=f"item_icon_id{id}", sell={10: 50, 20: 100}.get(grade, 0), origin=found(sources), sources=sources))
            composes.append([fragment, need, id])
    write("goods/Equip", "entId*:int value:text maxStrengLv:int showvalue:int armylimit:int heroFateIds:text skillId:int", sorted(equips))
    write("goods/EquipCompose", "entId*:int num:int targetId:int", sorted(composes))
    return items


def found(sources):
    places = {row["EntId"]: row["source"] for row in read("goods/Resfrom")}
    return "获得途径：" + "、".join(dict.fromkeys(places[id].split("：")[0] for id in sources.split(",")))


def smithy():
    """What each level costs, and what a piece of that level gives back: stones by its grade and all that its levels cost."""
    ups, gives = [], []
    for grade, (_, top, *_) in GRADES.items():
        for slot in range(HELMET, BOOK + 1):
            stone, stones, money = STONE.get(slot, REFINE_STONE), 4 * grade, 0
            gives.append([f"0_{60 + slot}_{grade}", stone, stones, money])
            for level in range(1, top + 1):
                number, price = 3 * level + 1, 41 * (3 * level * (level + 13) + 62) // 2
                stones, money = stones + number, money + price
                ups.append([f"{level}_{60 + slot}_{grade}", level, 60 + slot, grade, stone, number, price])
                gives.append([f"{level}_{60 + slot}_{grade}", stone, stones, money])
    write("goods/EquipLevelUp", "Id*:text level:int equipPos:int equipColor:int entId:int entNum:int lvUpMoneyNum:int", ups)
    write("goods/EquipDestroy", "Id*:text entId:int num1:int money:int", gives)


def gems():
    """Writes the nine levels of each gem and medal; returns the items."""
    items, rows = [], []
    kinds = [(33010000 + 100 * n, n, *gem, "宝石", 331) for n, gem in enumerate(GEMS, 1)]
    kinds += [(33020000 + 100 * n, 10 + n, *medal, "勋章", 332) for n, medal in enumerate(MEDALS, 1)]
    for base, type, label, first, second, kind, childType in kinds:
        for level in range(1, 10):
            value, top = 3 * level * level + 17 * level + 6, level == 9
            rows.append([base + level, type, f"{first},{value},A;{second},{value // 2},A", 3 ** (level - 1), 0 if top else 2 * 3 ** (level - 1),
                         0 if top else base + level + 1])
            items.append(item(base + level, f"{level}级{label}{kind}", f"镶嵌后提升武将的{NAMES[first]}与{NAMES[second]}。",
                              (level + 3) // 2, 33, childType, icon=f"item_icon_id{base + 1}", sources="15" if kind == "宝石" else "15,37"))
    write("goods/Gem", "entId*:int gemType:int gemValue:text exp:int lvNeedExp:int nextGemLevelEntId:int", rows)
    return items


def hero_fragments():
    """They look like their hero and are sold for hero souls."""
    sources = {"2": "1,13", "3": "1,12,13,14", "4": "2,12,14,37", "5": "12,14,37", "6": "12,14,37"}
    return [item(int(hero["soulEntId"]), hero["name"] + "碎片", f"集齐{hero['soulNum']}个，可合成武将{hero['name']}。", int(hero["evaluate"]), 17, 0,
                 effectDesc=hero["heroDesc"], icon=hero["picPath"], sell=hero["soulJianghun"], pay=HERO_SOULS, instCur=hero["entId"],
                 sources=sources[hero["evaluate"]]) for hero in read("hero/SysHero")]


if __name__ == "__main__":
    smithy()
    replace("goods/Item", sorted(equipment() + hero_fragments() + gems()), lambda id: id // 1000000 in (31, 33) or id // 10000 == 3201)
