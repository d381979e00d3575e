"""The campaign: chapters, stages, their enemies and rewards, the pages of the chapter map. The story is told in campaign_chapters.txt."""
from pathlib import Path

from opponents import IDS, Opponents, Packs, drops_of, picture, share, troops_of
from tsv import write

NORMAL, ELITE = 1, 2

COPPER = [30010016, 30010017, 30010018, 30010019]  # bags of growing size
STONE, TICKET, RECRUIT_ORDER, INGOTS = 30010004, 30010034, 30010007, 30020023

# Stages with stars, and the conditions for these. New players have no more than two or three heroes to win with.
CONDITIONS = {2: "1004,1010,1012", 3: "1003,1011,1010", 4: "1004,1007,1010", 6: "1003,1012,1013", 8: "1007,1011,1013", 10: "1003,1007,1013"}
FIRST_CONDITIONS = "1003,1012,1010"

OFFICERS = {"骑": "骑尉", "步": "都伯", "弓": "弓将", "谋": "军师"}
CAUTION = {"骑": "须防铁骑冲阵。", "步": "其阵厚重，宜从两翼破之。", "弓": "箭矢如雨，须速近其身。", "谋": "此人多谋，不可轻进。"}

PASS_INGOTS = [32101052, 32101054, 32101053, 32101055]  # 188, 288, 376 and 576, by the quarter of the campaign
ELITE_NEEDED = {13: 1006, 25: 1015}  # normal chapters that wait for an elite one; every elite chapter waits for the normal one of its number
PASS_HEROES = {2: 4, 3: 4, 4: 10, 5: 15, 6: 3}  # how many of each quality the elite chapters give, one each
# Normal chapter and chest: the first equipment, worn from stage 104 on; the fragments of a piece that the smithy joins after 209; what a
# hero's first training and first star cost.
FIRST_GIFTS = {(1, 1): [(31131001, 1), (31111001, 1)], (1, 2): [(31121001, 1), (31141001, 1)], (1, 3): [(31211001, 1), (31221001, 1)], (2, 2): [(31312001, 10)],
               (3, 2): [(30010003, 5), (30010005, 50)]}
EQUIPMENT = {3131, 3132, 3133, 3134, 3141, 3142}  # fragments; a green piece takes ten
FIRST_GREAT = 80004001  # from this hero on an elite chapter gives fragments, no whole hero

# Items that the where-to-get lists place in one elite chapter: the chapters of the sources 21 to 36.
CHAPTER_SOURCES = {chapter: str(source) for source, chapter in enumerate((1, 2, 3, 4, 7, 8, 11, 12, 17, 18, 23, 24, 29, 30, 35, 36), 21)}

# The chapter map by page: who heads each lane, and its cells from top to bottom.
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


def story():
    """By chapter: name, the enemy's side, the ally, how its elite stages begin, and the stages: name, leader, his troops, text."""
    chapters = []
    for line in Path(__file__).with_name("campaign_chapters.txt").read_text(encoding="utf-8").splitlines():
        if line.startswith("章 "):
            chapters.append((*line[2:].split("|"), []))
        elif line:
            name, leader, text = line.split("|")
            chapters[-1][-1].append((name, leader[:-1], leader[-1], text))
    return chapters


STORY = story()


def chapter_id(type, number):
    return number + 1000 * (type - 1)


class Chapter:
    def __init__(self, type, number, opponents, packs):
        self.type, self.number, self.id = type, number, chapter_id(type, number)
        self.name, self.side, self.ally, self.elite_text, self.stages = STORY[number - 1]
        self.opponents, self.packs = opponents, packs
        self.enemy_ids = 20000000 + 10000 * (type - 1) + 100 * number  # line-ups and heroes
        self.copper = COPPER[(number - 1) // 9]
        self.npc = opponents.hero(self.enemy_ids + 90, self.ally, troops_of(self.ally), self.level(10))

    def level(self, stage):
        """What the enemies have, and the king about has when he gets here."""
        return min(100, 1 + (10 * (self.number - 1) + stage - 1) * 27 // 100 + (8 if self.type == ELITE else 0))

    def strength(self):
        """The first enemies can be beaten by new heroes as they are; later ones count on the helper, who stands beside the player."""
        return {1: .85, 2: .9, 3: .95}.get(self.number, min(1.28, max(1, .71 + .065 * self.number))) + .02 * max(0, self.number - 17)

    def pack(self, kind, place, name, drops):
        """Kind: 1, 2 stages, 3, 4 chests, normal and elite; 5 pass award. A drop without a chance is certain."""
        return self.packs.add(40800000 + 1000 * kind + 10 * self.number + place, self.name + name, [(*drop, 100)[:4] for drop in drops])

    def row(self):
        stamina = 1 < self.number <= 20  # such a first chest is empty: it asks friends for stamina, with a text of guildhelptemplate
        gifts = [[(self.copper, 2, 2), (RECRUIT_ORDER, 1, 1)], [(self.copper, 3, 3), (STONE, 5 + self.number, 5 + self.number)],
                 [(INGOTS, 20 + 10 * self.type, 20 + 10 * self.type), (TICKET, 5 * self.type, 5 * self.type)]]
        if self.type == NORMAL:
            gifts = [gift + [(item, count, count) for item, count in FIRST_GIFTS.get((self.number, place), ())] for place, gift in enumerate(gifts, 1)]
        chests = [0 if stamina and place == 1 else self.pack(2 + self.type, place, "星级宝箱", gift) for place, gift in enumerate(gifts, 1)]
        needed = self.number if self.type == ELITE else ELITE_NEEDED.get(self.number, 0)
        map = (self.number - 1) % 4 + 1
        return [self.id, self.type, self.name, f"risk_chapter_pic_{self.number}", f"PVERisk_NodeSelect_Layer_{map}.csb",
                f"{self.id - 1 if self.number > 1 else 0},{needed}", 3 if stamina else 6, 9, 15, *chests, self.pass_award(),
                self.ally, f"hero_head_{picture(self.ally)}_2", self.npc,
                self.number + len(ERAS) * (self.type - 1) if self.number <= len(ERAS) else 0, map, self.number, self.level(1), 0, 0, 0, 0]

    def pass_award(self):
        if self.type == NORMAL:
            return PASS_INGOTS[(self.number - 1) // 9]
        hero = [id for id in sorted(IDS.values()) if id % 1000 <= PASS_HEROES[id // 1000 % 10 + 1]][self.number - 1]
        fragment = hero - 80000000 + 32010000
        return self.pack(5, 0, "通关奖励", [(hero, 1, 1) if hero < FIRST_GREAT else (fragment, 10, 10)])

    def stage_rows(self):
        finds, chance = (drops_of({"1", "4"}), 20) if self.type == NORMAL else (drops_of({"2", "4"}), 30)
        common = [(self.copper, 1, 2)] + [
            (item, 2, 3, 40) if self.type == NORMAL and item // 10000 in EQUIPMENT else (item, 1, 1, chance)
            for item in share(finds, self.number, len(STORY))]
        ordinary = self.pack(self.type, 1, "战利品", common)
        special = self.pack(self.type, 2, "精良战利品", common + [(STONE, 1, 3 + self.number // 6, 50)])
        rare = drops_of({CHAPTER_SOURCES[self.number]}) if self.type == ELITE and self.number in CHAPTER_SOURCES else []
        extra = self.pack(self.type, 3, "珍藏", [(item, 1, 1, 25) for item in rare]) if rare else 0

        officers = [self.opponents.hero(self.enemy_ids + 50 + n, self.side + rank, troops, self.level(10), skilled=False)
                    for n, (troops, rank) in enumerate(OFFICERS.items())]
        leaders = {}
        for stage, (name, leader, troops, text) in enumerate(self.stages, 1):
            id, level, starred = 100 * self.id + stage, self.level(stage), stage in CONDITIONS
            if (leader, troops) not in leaders:
                leaders[leader, troops] = self.opponents.hero(self.enemy_ids + stage, leader, troops, level)
            followers = min(4, (10 * (self.number - 1) + stage) // 4 + self.type - 1)
            enemy = self.opponents.team(self.enemy_ids + stage, [leaders[leader, troops], *(officers[(stage + n) % 4] for n in range(followers))],
                                        level, (1 if starred else .8) * self.strength())
            yield [id, self.id, 1 + starred, name, text if self.type == NORMAL else f"{self.elite_text}{leader}亲自坐镇，{CAUTION[troops]}",
                   leader if starred else "", id - 1 if stage > 1 else 0, (self.number - 1) % 7 + 1, enemy,
                   special if starred else ordinary, extra if starred else 0, 2 * self.type - 1 + starred,
                   6 * self.type, 10 if self.type == NORMAL else 5, (CONDITIONS[stage] if self.number > 2 else FIRST_CONDITIONS) if starred else "",
                   1, 2 * self.type, TICKET, self.npc, 0, level]


def exp_rows():
    """Experience of king and heroes by the king's level and class: ordinary and starred stages, normal and elite."""
    for level in range(1, 101):
        for kind, factor in enumerate((2, 3, 4, 6), 1):
            yield f"{level}_{kind}", level, kind, int(8 + 1.1 * level) * factor // 2, 2 * (6 + level + level * level // 40) * factor


def page_rows():
    for type in (NORMAL, ELITE):
        for page, lanes in enumerate(PAGES, 1):
            cells = [",".join(str(chapter_id(type, int(cell))) if cell != "0" else cell for cell in lane.split(",")) for _, lane in lanes]
            yield [page + 100 * (type - 1), type, *cells, *(f"hero_head_{picture(hero)}_2" for hero, _ in lanes), *(hero for hero, _ in lanes),
                   f"risk_words_{page}"]


def main():
    opponents, packs = Opponents(20000000, 20049999), Packs(40801000, 40805999)
    chapters = [Chapter(type, number, opponents, packs) for type in (NORMAL, ELITE) for number in range(1, len(STORY) + 1)]
    write("main/riskparentscene", "id*:int type:int name:text pic:text map:text prevSceneId:text star1:int star2:int star3:int award1:int award2:int "
          "award3:int passDropEntId:int npc:text npcicon:text npcid:int Historytime:int mapId:int seqId:int reqUserLv:int posx:int posy:int posx1:int "
          "posy1:int", [chapter.row() for chapter in chapters])
    write("main/riskscene", "Id*:int parentId:int type:int name:text des:text pic:text prevSceneId:int map:int npcId:int dropPackId:int exDropPackId:int "
          "expType:int hpPoint:int maxJoinNum:int limits:text sweepItemNum:int sweepCash:int sweepItemId:int aidNpcId:int terrian:int userLv:int",
          [row for chapter in chapters for row in chapter.stage_rows()])
    write("main/risksceneexp", "id*:text userLevel:int type:int userExp:int heroExp:int", exp_rows())
    write("main/riskscenenew", "id*:int type:int pos1:text pos2:text pos3:text pos4:text icon1:text icon2:text icon3:text icon4:text "
          "name1:text name2:text name3:text name4:text posx:text", page_rows())
    write("main/Historytime", "Id*:int type:int riskparentscene:int des:text des2:text",
          [[number + len(ERAS) * (type - 1), type, chapter_id(type, number), era, era] for type in (NORMAL, ELITE) for number, era in enumerate(ERAS, 1)])
    opponents.write()
    packs.write()


if __name__ == "__main__":
    main()
