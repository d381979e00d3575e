"""Computer-controlled heroes that the line-ups of other scripts are made of.

Every hero stands ready at levels 1, 10, 20 to 100 under the id 12, quality less one, number (2 digits), level (3 digits): Zhang Liao
(80004005) of level 50 is 12405050. `hero` gives such an id, `team` a row of NPCDefine, `army` five heroes fit for a level.
"""
from heroes import ABOUT, IDS
from skills import BORN_WITH, FOOT, skill_id
from tsv import replace

LEVELS = [1, *range(10, 101, 10)]
WALL = 10100010  # a player's wall of level 1


def hero(name, level):
    """The id of a hero at the nearest level below."""
    return 12000000 + (IDS[name] - 80000000) // 1000 * 100000 + IDS[name] % 1000 * 1000 + max(l for l in LEVELS if l <= level)


def power(quality, level):
    """What an enemy hero counts: like a player's of that level with nothing on him, more if he is of a high quality."""
    return max(1500 + 73 * level, 60 * quality + 23 * level * (quality + 1))


def army(level, front, back):
    """Three heroes of one troop type and two of another, the better the higher the level; fewer at the start."""
    def some(troops, count):
        names = [name for name, about in ABOUT.items() if about[3] == troops]
        first = (len(names) - count) * min(level, 100) // 100
        return names[first:first + count]
    return some(front, 3) + some(back, 2 if level >= 10 else 0)


def team(id, name, level, names, cells=(1, 3, 5, 7, 9)):
    """A line-up of the named heroes in these cells of the grid; led, and pictured, by the last of the first three."""
    stands = dict(zip(cells, (hero(n, level) for n in names)))
    leader = names[:3][-1]
    return [id, name or leader, f"hero_head_{ABOUT[leader][2]}_0", sum(power(ABOUT[n][0], level) for n in names), level,
            *(stands.get(cell, 0) for cell in range(1, 10)), WALL + level - 1, 0, 0, 0]


def main():
    heroes = [[WALL + level - 1, "玩家城墙", 0, FOOT, 0, 0, level] for level in range(1, 101)]
    for id, name, level in ((12010017, "貂蝉", 1), (12010024, "华雄", 1), (12010041, "潘凤", 1)):  # named by conditions of victory
        heroes.append([id, name, IDS[name], ABOUT[name][3], skill_id(ABOUT[name][5]), 0, level])
    for name, (_, _, _, troops, _, skill, *_) in ABOUT.items():
        heroes += [[hero(name, level), name, IDS[name], troops, skill_id(skill, 1 + level // 5), BORN_WITH.get(name, 0), level] for level in LEVELS]
    replace("battle/NPCHero", heroes, lambda id: WALL <= id < 13000000)


if __name__ == "__main__":
    main()
