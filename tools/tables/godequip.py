"""God equipment: pieces with their levels and sets, and the challengers of its chapters, who drop them.

A piece's id is 3510, its set's number and a running number: eight slots of one star, eight of two, and so on.
"""
from opponents import ABOUT, TROOPS, Opponents, Packs, troops_of
from tsv import read, replace, write

ATTACK, DEFENCE, PHYSIQUE, STRATEGY, LEAD = "HERO_POWER", "HERO_SKILL", "HERO_INTEL", "HERO_STRATEGY", "HERO_LEAD"
WORDS = {ATTACK: "攻击", DEFENCE: "防御", PHYSIQUE: "体魄", STRATEGY: "谋略", LEAD: "统率"}
ANY = 0

# The slots by trigram, each with the attributes of its pieces; the third comes with five stars.
SLOTS = [("乾", ATTACK, LEAD, DEFENCE), ("巽", STRATEGY, ATTACK, LEAD), ("坎", PHYSIQUE, DEFENCE, STRATEGY), ("艮", DEFENCE, PHYSIQUE, LEAD),
         ("坤", PHYSIQUE, LEAD, DEFENCE), ("震", ATTACK, STRATEGY, PHYSIQUE), ("离", STRATEGY, DEFENCE, ATTACK), ("兑", DEFENCE, ATTACK, PHYSIQUE)]

# star: what a fresh piece is worth as experience, its first attribute, its highest level
STARS = {1: (500, 20, 9), 2: (800, 40, 9), 3: (1200, 70, 12), 4: (1800, 110, 12), 5: (2600, 160, 15), 6: (3600, 220, 15)}

# sets: name, troops that it serves, attributes in percent for three, five and eight pieces, a sentence
SETS = [("破军", ANY, (ATTACK, STRATEGY, LEAD), "北斗第七星所化，主杀伐征战。"),
        ("奔雷", "骑", (ATTACK, PHYSIQUE, LEAD), "蹄声如雷，千里奔袭不知疲倦。"),
        ("磐石", "步", (DEFENCE, PHYSIQUE, LEAD), "取昆仑寒铁铸成，任他刀斧加身。"),
        ("贯日", "弓", (ATTACK, STRATEGY, LEAD), "白虹贯日之夜，神匠呕血而成。"),
        ("玄机", "谋", (STRATEGY, DEFENCE, LEAD), "暗合奇门遁甲，能窥天机一线。"),
        ("天罡", ANY, (PHYSIQUE, DEFENCE, LEAD), "三十六天罡护体，邪祟不侵。")]
TIERS = [(3, 1, 5), (5, 3, 8), (8, 5, 12)]  # pieces worn, least star that counts, percent

# The challengers by chapter, the weakest first.
CHALLENGERS = [
    "周仓步 裴元绍骑 杨奉骑 韩暹骑 胡才步 杜远弓 刘辟步 张燕骑",
    "吕翔骑 吕旷骑 焦触弓 张南弓 韩猛骑 蒋义渠步 高览骑 麴义弓 审配弓 沮授谋 田丰谋 许攸谋",
    "马铁骑 成宜骑 李堪骑 程银骑 杨秋骑 梁兴骑 马岱骑 庞德骑",
    "金旋骑 刘度谋 韩玄步 巩志弓 邢道荣步 蔡和弓 蔡中弓 张允弓 刘磐骑 王威步 伊籍谋 蒯良谋 蒯越谋 霍峻步 文聘步 黄祖弓",
    "泠苞步 邓贤弓 刘璝步 雷铜步 吴兰骑 吴懿骑 孟达骑 黄权谋 李恢谋 严颜弓 张任弓 法正谋",
    "陈武步 董袭步 全琮骑 贺齐弓 潘璋骑 朱桓骑 丁奉步 徐盛弓 周泰步 诸葛瑾谋 鲁肃谋 吕蒙谋",
    "牛金步 曹纯骑 夏侯尚骑 王双骑 臧霸步 郝昭弓 李典骑 乐进步 于禁步 曹休骑 曹真骑 郭淮骑 "
    "蒋济谋 贾逵谋 刘晔谋 钟繇谋 满宠谋 程昱谋 荀攸谋 荀彧谋 曹洪步 曹仁步 许褚步 夏侯惇骑",
    "冯习步 吴班骑 句扶步 傅佥步 刘封骑 霍弋弓 赵统骑 张翼步 张嶷步 马忠步 陈到骑 关平步 "
    "董厥谋 董允谋 马谡谋 马良谋 费祎谋 蒋琬谋 徐庶谋 庞统谋 关兴骑 张苞骑 王平步 魏延骑",
    "邓忠骑 胡烈骑 诸葛尚骑 诸葛瞻步 毌丘俭骑 诸葛诞步 王基弓 陈泰步 夏侯霸骑 文钦骑 文鸯骑 王濬弓 "
    "张悌谋 诸葛恪谋 杜预谋 羊祜谋 陆抗谋 钟会谋 邓艾谋 姜维骑 司马师骑 司马昭谋 陆逊谋 司马懿谋",
    "颜良 文丑 张郃 吕绮玲 貂蝉 夏侯渊 甘宁 太史慈 张辽 典韦 黄忠 马超 赵云 张飞 关羽 郭嘉 周瑜 刘备 孙坚 孙权 孙策 曹操 诸葛亮 吕布",
]
SOULS = 30010005


def piece_id(set, star, slot):
    return 35100000 + 1000 * set + 8 * (star - 1) + slot


def suit_id(set, tier):
    return 1000 + 10 * (set - 1) + tier


def write_pieces():
    pieces, items, suits, levels = [], [], [], []
    for set, (name, troops, gains, about) in enumerate(SETS, 1):
        for star, (worth, *_) in STARS.items():
            worn = [suit_id(set, tier) if star >= least else 0 for tier, (_, least, _) in enumerate(TIERS, 1)]
            color = 3 + (star - 1) // 2
            for slot, (trigram, *_) in enumerate(SLOTS, 1):
                id, icon = piece_id(set, star, slot), f"item_godEquip_id{piece_id(set, 1, slot)}"
                pieces.append([id, f"{name}·{trigram}", name, slot, star, color, icon, 10000 + 100 * star + slot, worth,
                               "0,0" if star < 3 else "0,1" if star < 5 else "1,1", ",".join(map(str, worn))])
                items.append([id, f"{name}·{trigram}", f"{star}星神兵，可佩于{trigram}位。", about, icon, color, 35, 350 + slot, 1, 1, 0, 0, 0, 0, 0, "", "", 0])
        for tier, ((count, least, percent), gain) in enumerate(zip(TIERS, gains), 1):
            whom = f"，仅{army_name(troops)}武将有效" if troops else ""
            suits.append([suit_id(set, tier), f"{name}{count}件：{WORDS[gain]}+{percent}%{whom}", count, TROOPS[troops] if troops else 0, f"{gain},{percent},P",
                          ",".join(str(piece_id(set, star, slot)) for star in STARS if star >= least for slot in range(1, 9)), 1] + [0] * 13)
    for star, (worth, first, top) in STARS.items():
        for slot, (_, *attributes) in enumerate(SLOTS, 1):
            line = 10000 + 100 * star + slot
            for level in range(top + 1):
                values = [first * (10 + 2 * level) // 10 // share for share in (1, 2, 4)]
                gains = list(zip(attributes, values))[:3 if star > 4 else 2]
                levels.append([f"{line}_{level}", level, worth * 3 * (level + 1) // 2 if level else worth, ";".join(f"{key},{value},A" for key, value in gains),
                               f"{line}_{level + 1}" if level < top else 0])
    write("main/armpiece", "entId*:int name:text name2:text pos:int star:int color:int icon:text growId:int defaultExp:int random:text suitId:text", pieces)
    write("main/armpiecelevel", "clientId*:text level:int needExp:int addValue:text nextLevel:any", levels)
    write("main/armpiecesuit", "id*:int desc1:text needNum1:int targetArmy1:int addValue1:text armPieceIds:text suitNum:int "
          + " ".join(f"{column}{n}:{kind}" for column, kind in (("needNum", "int"), ("addValue", "any"), ("targetArmy", "int")) for n in (2, 3, 4))
          + "".join(f" skillId{n}:int" for n in (1, 2, 3, 4)), suits)
    replace("goods/Item", items, lambda id: 35100000 < id < 35200000)


def army_name(troops):
    return next(army["armyName"] for army in read("battle/Army") if army["entId"] == str(TROOPS[troops]))


def write_challengers():
    """Beating all of a chapter gives just the insight that opens the next."""
    opponents, packs = Opponents(20070000, 20079999), Packs(40808000, 40809999)
    chapters = [(int(row["needYueLi"]), int(row["npcNum"])) for row in read("main/armpieceparentrisk")]
    rows = []
    for chapter, ((need, count), names) in enumerate(zip(chapters, CHALLENGERS), 1):
        names = names.split()
        assert len(names) == count, chapter
        stars = (chapters[chapter][0] - need) // 100 if chapter < len(chapters) else 6 * count
        level = 22 + 7 * chapter
        officers = [opponents.hero(20070000 + 100 * chapter + 50 + n, f"{troops}阵护法", troops, level, skilled=False) for n, troops in enumerate(TROOPS)]
        for n, name in enumerate(names, 1):
            star = stars // count + (n > count - stars % count)
            name, troops = (name, troops_of(name)) if name in ABOUT else (name[:-1], name[-1])
            leader = opponents.hero(20070000 + 100 * chapter + n, name, troops, level + star)
            team = opponents.team(20070000 + 100 * chapter + n, [leader, *officers], level + star, .7 + star / 10)
            set, slot = (chapter + (n - 1) // 8 - 1) % len(SETS) + 1, (n - 1) % 8 + 1
            shown, other = (packs.add(40808000 + 100 * s + 8 * (star - 1) + slot, f"{star}星神兵匣", [(piece_id(s, star, slot), 1, 1, 100)])
                            for s in (set, (set + 2) % len(SETS) + 1))
            souls = packs.add(40809000 + star, f"{star}星武魂匣", [(SOULS, 10 * star, 20 * star, 100)])
            rows.append([100 * chapter + n, chapter, team, opponents.teams[team][2], 100 * star, f"{shown},1;{other},1;{souls},1", 0, (7000, 5500, 1000)[(star - 1) // 2]])
    write("main/armpiecerisk", "id*:int parentId:int npcId:int icon:text addYueLi:int dropStr:text type:int weight:int", rows)
    opponents.write()
    packs.write()


if __name__ == "__main__":
    write_pieces()
    write_challengers()
