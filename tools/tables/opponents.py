"""Enemy line-ups and reward packs as campaign, tower, daily instances and god-equipment challenges need them."""
from heroes import WOMEN
from npcs import ABOUT, IDS, WALL, power
from skills import BORN_WITH, BOW, FOOT, HORSE, SAGE, skill_id
from tsv import read, replace

TROOPS = {"骑": HORSE, "步": FOOT, "弓": BOW, "谋": SAGE}
NAMES = {id: name for name, id in IDS.items()}
FORMATIONS = [[cell for cell, place in enumerate(f["positionConf"].split(",")) if place == "1"] for f in read("battle/Formation")]


def picture(name):
    return ABOUT[name][2]


def troops_of(name):
    return next(letter for letter, army in TROOPS.items() if army == ABOUT[name][3])


def look(name, troops):
    """Whose pictures an enemy has: his own, or those of a man of the same troops who isn't famous."""
    lesser = [hero for hero, about in ABOUT.items() if about[3] == TROOPS[troops] and about[0] < 5 and hero not in WOMEN]
    return name if name in ABOUT else lesser[sum(map(ord, name)) % len(lesser)]


class Opponents:
    """Gathers line-ups and heroes of one range of ids and writes them into the shared tables."""

    def __init__(self, first, last):
        self.mine = lambda id: first <= id <= last
        self.heroes, self.teams = {}, {}

    def hero(self, id, name, troops, level, skilled=True):
        face = look(name, troops)
        self.heroes[id] = [id, name, IDS[face], TROOPS[troops], skill_id(ABOUT[face][5], 1 + level // 5) if skilled else 0, BORN_WITH.get(name, 0), level]
        return id

    def team(self, id, heroes, level, strength=1.0):
        """A line-up of heroes made before, led by the first. They are as strong as heroes of the quality that players have at that level."""
        cells, quality, (_, leader, face, *_) = [0] * 9, 2 + level // 25, self.heroes[heroes[0]]
        for cell, hero in zip(FORMATIONS[id % len(FORMATIONS)], heroes):
            cells[cell] = hero
        worth = round(len(heroes) * power(quality, level) * strength)
        return self.add([id, leader, f"hero_head_{picture(NAMES[face])}_0", worth, level, *cells, WALL + level - 1, 0, 0, 0])

    def add(self, team):
        self.teams[team[0]] = team
        return team[0]

    def write(self):
        for table, rows in (("battle/NPCHero", self.heroes), ("battle/NPCDefine", self.teams)):
            assert all(map(self.mine, rows)), table
            replace(table, [rows[id] for id in sorted(rows)], self.mine)


class Packs:
    """Gathers reward packs of one range of ids, each an item with its drops."""

    def __init__(self, first, last):
        self.first, self.last = first, last
        self.packs = {}

    def add(self, id, name, drops):
        """`drops`: item, least, most and chance in percent."""
        assert self.first <= id <= self.last and self.packs.get(id, (drops, name)) == (drops, name), id
        self.packs[id] = (drops, name)
        return id

    def write(self):
        rows, items = [], []
        for id, (drops, name) in sorted(self.packs.items()):
            rows += [[self.row(id) + place, id, item, least, most, chance * 100000, 0] for place, (item, least, most, chance) in enumerate(drops, 1)]
            items.append([id, name, "打开后获得其中全部物品。", "", "item_icon_id30020021", 3, 8, 81, 1, 1, 0, 0, 0, 0, 0, "", "", 0])
        replace("goods/DropPack", rows, lambda row: self.row(self.first) <= row <= self.row(self.last) + 9)
        replace("goods/Item", items, lambda id: self.first <= id <= self.last)

    @staticmethod
    def row(pack):
        return pack % 1000000 * 10 + 10000000


def drops_of(sources):
    """Items whose where-to-get list names one of these sources, the lesser first; the experience books are shown with every stage anyway."""
    items = [i for i in read("goods/Item") if sources & set(i["origin2"].split(",")) and i["entId"] not in ("30010063", "30010064")]
    return [int(i["entId"]) for i in sorted(items, key=lambda i: (int(i["color"]), int(i["entId"])))]


def share(items, turn, turns, count=3):
    """A few of a long list: over all turns each item is among them."""
    start = (turn - 1) * max(len(items) - count, 0) // (turns - 1)
    return items[start:start + count]
