"""The campaign: chapters, stages, their enemies and rewards, the pages of the chapter map. The story is told in campaign_chapters.txt."""
from pathlib import Path

from opponents import ABOUT, IDS, Opponents, Packs, drops_of, picture, share, troops_of
from tsv import write

NORMAL, ELITE = 1, 2
SPECIAL = {2, 3, 4, 6, 8, 10}  # stages with stars and conditions

COPPER = [30010016, 30010017, 30010018, 30010019]  # bags of growing size
STONE, TICKET, LETTER, INGOTS = 30010004, 30010034, 30010007, 30020023

FIRST_GREAT = 80004001  # from here on an elite chapter gives fragments, no whole hero

# What a special stage asks for: first, middle and last stages of a chapter.
CONDITIONS = {2: "1004,1010,1012", 3: "1003,1011,1010", 4: "1006,1007,1010", 6: "1003,1012,1013", 8: "1007,1011,1013", 10: "1009,1007,1013"}
OFFICERS = {"骑": "骑尉", "步": "都伯", "弓": "弓将", "谋": "军师"}
CAUTION = {"骑": "须防铁骑冲阵。", "步": "其阵厚重，宜从两翼破之。", "弓": "箭矢如雨，须速近其身。", "谋": "此人多谋，不可轻进。"}

# The page's lanes: head and cells from top to bottom.
PAGES = [
    [("刘备", "1,0,0"), ("吕布", "2,4,5"), ("曹操", "0,3,0"), ("孙坚", "0,0,6")],
    [("刘备", "0,9,0"), ("吕布", "7,0,11"), ("曹操", "8,0,0"), ("孙策", "0,10,0")],
    [("刘备", "0,14,0"), ("吕布", "13,0,0"), ("曹操", "12,0,16"), ("孙策", "0,15,0")],
    [("刘备", "0,0,21"), ("关羽", "18,0,0"), ("曹操", "17,19,0"), ("孙权", "0,20,0")],
    [("刘备", "22,0,0"), ("赵云", "0,23,0"), ("曹操", "0,0,26"), ("孙权", "0,24,25")],
    [("刘备", "27,29,0"), ("关羽", "0,30,0"), ("曹操", "28,0,0"), ("孙权", "0,0,31")],
    [("诸葛亮", "0,33,36"), ("赵云", "0,34,0"), ("张郃", "0,0,35"), ("孙权", "32,0,0")],
]

ERAS = ("中平元年 中平六年 初平元年 初平元年 初平元年 初平二年 初平三年 兴平元年 兴平元年 兴平二年 "
        "建安二年 建安二年 建安三年 建安四年 建安五年 建安五年 建安五年 建安五年 建安九年 建安十三年").split()


def chapters():
    """Name, enemy's side, ally, how the elite campaign begins, and the stages: name, leader, his troops, story."""
    found = []
    for line in Path(__file__).with_name("campaign_chapters.txt").read_text(encoding="utf-8").splitlines():
        if line.startswith("章 "):
            found.append((*line[2:].split("|"), []))
        elif line:
            name, leader, story = line.split("|")
            found[-1][-1].append((name, leader[:-1], leader[-1], story))
    return found


def level_of(type, chapter, stage=10):
    return min(100, 1 + (10 * (chapter - 1) + stage - 1) * 27 // 100 + (8 if type == ELITE else 0))


CHAPTERS = chapters()
CHAPTER_SOURCES = {chapter: str(source) for source, chapter in enumerate((1, 2, 3, 4, 7, 8, 11, 12, 17, 18, 23, 24, 29, 30, 35, 36), 21)}


def stage_packs(packs, type, chapter, name):
    """Drop packs of the chapter's ordinary and special stages, and the one that elite special stages add."""
    base = 40800000 + 1000 * type + 10 * chapter
    copper = COPPER[(chapter - 1) // 9]
    plenty, scarce = (drops_of({"1", "4"}), 20) if type == NORMAL else (drops_of({"2", "4"}), 30)
    common = [(copper, 1, 2, 100)] + [(item, 1, 1, scarce) for item in share(plenty, chapter, len(CHAPTERS))]
    ordinary = packs.add(base + 1, f"{name}战利品", common)
    special = packs.add(base + 2, f"{name}精良战利品", common + [(STONE, 1, 3 + chapter // 6, 50)])
    rare = drops_of({CHAPTER_SOURCES[chapter]}) if type == ELITE and chapter in CHAPTER_SOURCES else []
    return ordinary, special, packs.add(base + 3, f"{name}珍藏", [(item, 1, 1, 25) for item in rare]) if rare else 0


def chests(packs, type, chapter, name):
    """Packs of the three star chests. From the second normal chapter on the first one asks guild friends for stamina instead."""
    base = 40800000 + 1000 * (2 + type) + 10 * chapter
    copper = COPPER[(chapter - 1) // 9]
    gifts = [[(copper, 2), (LETTER, 1)], [(copper, 3), (STONE, 5 + chapter)], [(INGOTS, 20 + 10 * type), (TICKET, 5 * type)]]
    first = 2 if type == NORMAL and chapter > 1 else 1
    return [packs.add(base + n, f"{name}星级宝箱", [(item, count, count, 100) for item, count in gifts[n - 1]]) if n >= first else 0
            for n in (1, 2, 3)]


def pass_award(packs, type, chapter, name):
    """Ingots in the normal campaign; in the elite one a hero, or fragments of a great one."""
    if type == NORMAL:
        return 32101052 if chapter <= 9 else 32101054 if chapter <= 18 else 32101053 if chapter <= 27 else 32101055
    hero = sorted(IDS.values())[chapter - 1]
    prize, count = (hero, 1) if hero < FIRST_GREAT else (hero - 80000000 + 32010000, 10)
    return packs.add(40805000 + chapter, f"{name}通关奖励", [(prize, count, count, 100)])


def main():
    parents, stages = [], []
    opponents, packs = Opponents(20000000, 20049999), Packs(40801000, 40805999)
    for type in (NORMAL, ELITE):
        for chapter, (name, side, ally, elite_story, its_stages) in enumerate(CHAPTERS, 1):
            id, first = chapter + (1000 if type == ELITE else 0), 20000000 + 10000 * (type - 1) + 100 * chapter
            ordinary, special, extra = stage_packs(packs, type, chapter, name)
            level = level_of(type, chapter)
            npc = opponents.hero(first + 90, ally, troops_of(ally), level)
            needs = chapter if type == ELITE else {13: 1006, 25: 1015}.get(chapter, 0)
            background = (chapter - 1) % 7 + 1
            parents.append([id, type, name, f"risk_chapter_pic_{chapter}", f"PVERisk_NodeSelect_Layer_{(chapter - 1) % 4 + 1}.csb",
                            f"{id - 1 if chapter > 1 else 0},{needs}", 3 if type == NORMAL and chapter > 1 else 6, 9, 15,
                            *chests(packs, type, chapter, name), pass_award(packs, type, chapter, name), ally, f"hero_head_{picture(ally)}_2", npc,
                            chapter + 20 * (type - 1) if chapter <= 20 else 0, (chapter - 1) % 4 + 1, chapter, level_of(type, chapter, 1), 0, 0, 0, 0])

            officers = [opponents.hero(first + 50 + n, side + rank, troops, level, skilled=False) for n, (troops, rank) in enumerate(OFFICERS.items())]
            leaders = {}
            for n, (title, leader, troops, story) in enumerate(its_stages, 1):
                level, named = level_of(type, chapter, n), n in SPECIAL
                if (leader, troops) not in leaders:
                    leaders[leader, troops] = opponents.hero(first + n, leader, troops, level)
                size = min(5, 1 + (10 * (chapter - 1) + n) // 4 + (type - 1))
                troop = [leaders[leader, troops]] + [officers[(n + k) % 4] for k in range(size - 1)]
                team = opponents.team(first + n, troop, level, 1 if named else .8)
                if type == ELITE:
                    story = f"{elite_story}{leader}亲自坐镇，{CAUTION[troops]}"
                stages.append([
                    100 * id + n, id, 2 if named else 1, title, story, leader if named else "", 100 * id + n - 1 if n > 1 else 0, background, team,
                    special if named else ordinary, extra if named else 0, 2 * type - 1 + named, 6 * type, 10 if type == NORMAL else 5,
                    CONDITIONS[n] if named else "", 1, 2 * type, TICKET, npc, 0, level])

    write("main/riskparentscene", "id*:int type:int name:text pic:text map:text prevSceneId:text star1:int star2:int star3:int award1:int award2:int "
          "award3:int passDropEntId:int npc:text npcicon:text npcid:int Historytime:int mapId:int seqId:int reqUserLv:int posx:int posy:int posx1:int "
          "posy1:int", parents)
    write("main/riskscene", "Id*:int parentId:int type:int name:text des:text pic:text prevSceneId:int map:int npcId:int dropPackId:int exDropPackId:int "
          "expType:int hpPoint:int maxJoinNum:int limits:text sweepItemNum:int sweepCash:int sweepItemId:int aidNpcId:int terrian:int userLv:int", stages)

    write("main/risksceneexp", "id*:text userLevel:int type:int userExp:int heroExp:int",
          [[f"{level}_{kind}", level, kind, (6 + level) * factor // 2, (6 + level) * factor * 2]
           for level in range(1, 101) for kind, factor in enumerate((2, 3, 4, 6), 1)])

    write("main/riskscenenew", "id*:int type:int pos1:text pos2:text pos3:text pos4:text icon1:text icon2:text icon3:text icon4:text "
          "name1:text name2:text name3:text name4:text posx:text",
          [[page + 100 * (type - 1), type, *(cells if type == NORMAL else ",".join(str(int(c) + 1000) if c != "0" else c for c in cells.split(","))
                                             for _, cells in lanes),
            *(f"hero_head_{picture(hero)}_2" for hero, _ in lanes), *(hero for hero, _ in lanes), f"risk_words_{page}"]
           for type in (NORMAL, ELITE) for page, lanes in enumerate(PAGES, 1)])

    write("main/Historytime", "Id*:int type:int riskparentscene:int des:text des2:text",
          [[n + 20 * (type - 1), type, n + 1000 * (type - 1), era, era] for type in (NORMAL, ELITE) for n, era in enumerate(ERAS, 1)])
    opponents.write()
    packs.write()


if __name__ == "__main__":
    main()
