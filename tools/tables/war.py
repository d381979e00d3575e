#!/usr/bin/env python3
"""Writes the tables of war cities, fiefs, the gold mine and the world map's grid that follow a rule. Run from the repo's root."""
from bisect import bisect
import tsv

# --- City buildings. The city hall costs what the city's own level costs, the others a quarter, and they need the hall at
# their level. Their points add up so that a city may rise once all seven stand one level below its own.
HALL = 10201104


def city_buildings():
    city = [row for row in tsv.read('battle/CityLv') if row['id'].startswith('1_')]
    for building in range(10201101, 10201109):
        hall, points = building == HALL, 0
        for level, row in enumerate(city, 1):
            points += level + 1
            share = 1 if hall else 4
            yield (f'{building}_{level}', building, level, level, int(row['needOre']) // share, int(row['costTime']) // share,
                   0 if hall else points, 0 if hall else HALL, 0 if hall else level)


# --- Fiefs. Each kind of city has a run of ids: three offices, graded fiefs by fours, and last the plain "封地" that
# everybody holds who has won none. Its places are what is left of the number of fiefs shown for such a city.
GRADES = ['特品', '一品', '二品', '三品', '四品', '五品', '六品', '七品', '八品', '九品', '封地']
GOVERNOR = [('太守', 7), ('主簿', 8), ('祭酒', 6)]
CITIES = [  # number of fiefs, offices, places in all; colours of the first office, the other two and the first graded fiefs
    (22, [('大将军', 1), ('都督', 4), ('参军', 5)], 1969, 2, 3, 4),
    (16, GOVERNOR, 546, 3, 4, 5),
    (18, GOVERNOR, 995, 4, 5, 6),
    (22, GOVERNOR, 1969, 1, 2, 2),
    (21, GOVERNOR, 1290, 1, 1, 1)]
SHARES = ['Silver', 70, 10, 10, 10], ['Food', 0, 30, 40, 30], ['Ore', 0, 30, 40, 30]


def fiefs():
    number = 0
    for kind, (count, offices, places, first, others, graded) in enumerate(CITIES, 1):
        for place in range(1, count + 1):
            number += 1
            office = 0
            if place <= 3:
                name, office = offices[place - 1]
                color, room, group = others if place > 1 else first, 1, 1
            elif place < count:
                color = graded + (place - 4) // 4
                name, room, group = GRADES[color - 1], 4 * color, 2
            else:
                color, name, room, group = 11, GRADES[10], places, 3
            places -= room
            silver, ticket = 25 - 2 * color, 12 - color
            food, ore = silver + 1, silver
            yield (number, name, color, office, silver, food, ore, *(share for _, *row in SHARES for share in row),
                   silver, food, ore, 2 * silver, 2 * food, 2 * ore, silver, ticket, 2 * ticket, 20 * ticket, 100,
                   kind, 1, room, place, group, '')


# --- Experience for beating a base, by its level: straight lines between the known levels.
GOLD_EXP = {1: (15, 12), 2: (20, 15), 24: (157, 125), 28: (187, 150), 100: (727, 582)}


def gold_exp():
    known = sorted(GOLD_EXP)
    for level in range(1, 101):
        after = min(bisect(known, level), len(known) - 1)
        low, high = known[after - 1], known[after]
        yield level, *(a + (b - a) * (level - low) // (high - low) for a, b in zip(GOLD_EXP[low], GOLD_EXP[high]))


# --- Brigands (kind 1) and country armies (kind 2) of levels 1, the strongest, to 5. The guide's script has a brigand of its own.
CAMPS = [(1, 3, 30, 10, 5), (2, 2, 25, 8, 15), (3, 2, 20, 6, 35), (4, 1, 15, 3, 65), (5, 1, 10, 3, 100)]
ARMIES = [(1, 3, 35, 15, 0), (2, 3, 30, 12, 0), (3, 2, 25, 10, 0), (4, 2, 20, 8, 0), (5, 1, 15, 5, 0)]
GUIDE_BRIGAND = 620


def gold_camps():
    rows = [(1 + i, 1, camp) for i, camp in enumerate(CAMPS)] + [(6 + i, 2, army) for i, army in enumerate(ARMIES)]
    for number, kind, (level, radius, armies, outside, rate) in rows + [(GUIDE_BRIGAND, 1, CAMPS[4])]:
        packs = [camp_pack(level, reward) for reward in range(1, 6)]
        yield number, level, kind, radius, armies, outside, *packs, 0, rate, 0, team(kind, level)


def camp_pack(level, reward):
    return 40640000 + 10 * level + reward


def team(kind, level):
    return 80000 + 10 * kind + level


# Who stands in a camp, by his cell in the formation: name and the hero whose looks and skill he has.
TROOPS = {1: {1: ('流寇刀手', 80001002), 3: ('流寇骑手', 80001003), 5: ('流寇头目', 80002001), 7: ('流寇弓手', 80001001), 9: ('流寇军师', 80001004)},
          2: {1: ('守军步将', 80002002), 3: ('守军骑将', 80002001), 5: ('守军统领', 80003004), 7: ('守军弓将', 80002003), 9: ('守军参谋', 80002004)}}


def teams():
    heroes = {int(hero['entId']): hero for hero in tsv.read('hero/SysHero')}
    for kind, troops in TROOPS.items():
        for level in range(1, 6):
            number, strength = team(kind, level), 95 - 15 * level
            people = [(10 * number + cell, name, hero, heroes[hero]['armyEntId'], heroes[hero]['heroSkillId'], 0, strength)
                      for cell, (name, hero) in troops.items()]
            cells = [10 * number + cell if cell in troops else 0 for cell in range(1, 10)]
            name, leader = troops[5]
            yield (number, name[:2], heroes[leader]['picPath'], 10 * strength * strength, strength, *cells, 0, 0, 0, 0), people


# --- Reward packs of the gold mine: item and number, or item, least, most and chance in percent.
SOULS, REFINE, BLUE, PURPLE, JADE, COPPER, INGOTS = 30010005, 30010004, 30010077, 30010057, 30010046, 30010017, 30020023
MARCH, BIG_MARCH, LEVY, BIG_LEVY, RECRUIT, MOVE = 30010069, 30010070, 30010071, 30010072, 30010007, 30010079
MISSIONS = {
    40610001: [(SOULS, 20), (COPPER, 1)], 40610002: [(SOULS, 30), (COPPER, 2)], 40610003: [(SOULS, 50), (MARCH, 1)],
    40610004: [(SOULS, 60), (LEVY, 1)], 40610005: [(SOULS, 70), (REFINE, 5)], 40610006: [(SOULS, 80), (MARCH, 2)],
    40610007: [(SOULS, 100), (LEVY, 2)], 40610008: [(SOULS, 150), (BIG_MARCH, 1), (INGOTS, 20)],
    40620001: [(SOULS, 30), (LEVY, 1)], 40620002: [(SOULS, 60), (BIG_LEVY, 1)],
    40630001: [(SOULS, 30), (MARCH, 1)], 40630002: [(SOULS, 50), (MOVE, 1)], 40630003: [(SOULS, 80), (REFINE, 10)],
    40630004: [(SOULS, 100), (BIG_LEVY, 1)], 40630005: [(SOULS, 150), (BIG_MARCH, 1), (INGOTS, 20)]}


def packs():
    contents = dict(MISSIONS)
    for level in range(1, 6):
        much = 6 - level
        rewards = ([(SOULS, 10 * much), (MARCH, 1)],
                   [(REFINE, 1, much, 50), (BLUE, 1, much, 30), (PURPLE, 1, 1, 5 * much)],
                   [(SOULS, 20 * much), (COPPER, much)],
                   [(RECRUIT, much), (BIG_MARCH if level < 3 else MARCH, 1)],
                   [(SOULS, 30 * much), (JADE, much), (REFINE, 2 * much), (INGOTS, 10 * much)])
        contents.update({camp_pack(level, number): reward for number, reward in enumerate(rewards, 1)})
    for pack, drops in contents.items():
        for place, (item, least, *rest) in enumerate(drops, 1):
            most, percent = rest or (least, 100)
            yield pack % 1000000 * 10 + 10000000 + place, pack, item, least, most, percent * 100000, 0


# --- The two maps of the gold mine, point by point: what the tile maps draw and the server deals out.
MINE, COLLECT, BUFF, GROUND, WALL, GRANARY, TOWER, YARD = range(1, 9)
# goldId: x and y of its first tile, tiles a side, rings of collection points around it
LARGE = {101: (12, 12, 2, 2), 102: (20, 4, 2, 2), 103: (4, 20, 2, 2), 104: (10, 2, 2, 1), 105: (2, 10, 2, 1), 106: (14, 6, 2, 1),
         107: (6, 14, 2, 1), 108: (14, 22, 2, 1), 109: (22, 14, 2, 1), 110: (10, 18, 2, 1), 111: (18, 10, 2, 1)}
SMALL = {201: (9, 9, 1, 2), 202: (3, 3, 1, 1), 203: (3, 9, 1, 1), 204: (3, 15, 1, 1), 205: (9, 3, 1, 1), 206: (9, 15, 1, 1),
         207: (15, 3, 1, 1), 208: (15, 9, 1, 1), 209: (15, 15, 1, 1)}
LARGE_BUFFS = {(8, 8), (17, 17), (17, 3), (8, 22), (17, 8), (8, 17)}
SMALL_BUFFS = {(6, 6), (6, 12), (12, 6), (12, 12)}
GRANARIES = {1001: (4, 4), 1002: (21, 21)}  # goldFoodId: its middle


def ore_points():
    output = {int(row['goldId']): int(row['des']) for row in tsv.read('main/GoldMine')}
    for area, size, mines, buffs, granaries in (1, 24, LARGE, LARGE_BUFFS, GRANARIES), (2, 17, SMALL, SMALL_BUFFS, {}):
        points = {}

        def put(x, y, *what):
            assert 1 <= x <= size and 1 <= y <= size and (x, y) not in points, (area, x, y)
            points[x, y] = what

        for gold, (left, low, side, rings) in mines.items():
            for x in range(left - rings, left + side + rings):
                for y in range(low - rings, low + side + rings):
                    ring = max(left - x, x - left - side + 1, low - y, y - low - side + 1, 0)
                    # the outer ring yields two thirds
                    put(x, y, COLLECT if ring else MINE, gold, output[gold] * (4 - ring) // 3 if ring else '')
        for food, (middle_x, middle_y) in granaries.items():
            for x in range(-3, 4):
                for y in range(-3, 4):
                    ring = max(abs(x), abs(y))
                    kind = GRANARY if ring < 2 else YARD if ring == 2 else TOWER if abs(x) == abs(y) else WALL
                    put(middle_x + x, middle_y + y, kind, food, '')
        for x, y in buffs:
            put(x, y, BUFF, 0, '')
        for x in range(1, size + 1):
            for y in range(1, size + 1):
                kind, source, yields = points.get((x, y), (GROUND, 0, ''))
                # the two countries' land meets in a belt along the diagonal
                side = 2 if area == 2 or abs(x + y - size - 1) <= 2 else 1 if x + y <= size else 3
                yield area * 10000 + x * 100 + y, area, x, y, yields, side, kind, source


# --- The world map as a grid of five by five cells.
GRID = [[14, 22, 6, 1, 13], [23, 5, 17, 16, 7], [10, 18, 19, 2, 12], [24, 4, 20, 21, 8], [15, 25, 9, 3, 11]]  # top row first
NAMES = ('邺城 下邳 柴桑 襄阳 许昌 官渡 北海 吴郡 长沙 汉中 会稽 广陵 南皮 西凉 云南 小沛 陈留 宛城 汝南 江夏 庐江 河内 长安 成都 武陵').split()
PLACES = {1: ('3350, 2680', '2217, 2088'), 2: ('4570, 3170', '3489, 2597'), 3: ('3330, 2190', '2227, 1602'), 4: ('2770, 1480', '1716, 909'),
          5: ('3150, 1980', '1956, 1306'), 6: ('3440, 2200', '2785, 1737')}
MINES = {1: ('4700,3000', 1, 6), 5: ('80,3700', 1, 7), 11: ('4700,3000', 2, 9), 14: ('4700,3000', 2, 10), 15: ('4700,3000', 2, 8)}
AROUND = (0, 1), (1, 1), (1, 0), (1, -1), (0, -1), (-1, -1), (-1, 0), (-1, 1)  # clockwise from up


def grid():
    cells = {(column, 4 - line): cell for line, row in enumerate(GRID) for column, cell in enumerate(row)}
    order = sorted(cells, key=lambda at: (at[1] - at[0], at[0]))
    for (column, row), cell in sorted(cells.items(), key=lambda item: item[1]):
        around = [cells.get((column + x, row + y), 0) for x, y in AROUND]
        if cell == 4:
            around.append(around[0])
        kind = 'capital' if cell <= 5 else 'city'
        yield (cell, f'{column},{row}', order.index((column, row)) + 1, int(cell > 5), f'res/{kind}_Map_Node_{cell}.csb', f'{kind}_Mapbkg_Node_{cell}.csb',
               NAMES[cell - 1], '2880,1920,2892.67,1946.88,451.21,804.62', *PLACES.get(cell, ('2880, 1920', '2225, 1457')),
               *MINES.get(cell, ('', 0, 0)), ','.join(map(str, around)), 0)


tsv.write('battle/CityBuildingLv', 'id*:text buildingId:int lv:int cityLv:int needOre:int costTime:int buildGrade:int limitBuildId:int limitBuildLv:int',
      city_buildings())
tsv.write('battle/Fief',
      'id*:int name:text color:int officeId:int silver:int food:int ore:int '
      + ' '.join(f'{who}{what}Rate:int' for what, *_ in SHARES for who in ('myself', 'myselfGuild', 'occupyCountry', 'occupyGuild'))
      + ' defaultSilver:int defaultFood:int defaultOre:int maxSilver:int maxFood:int maxOre:int silver1:int minTicket:int maxTicket:int maxTicketNum:int '
      'ticketRate:int cityType:int cityLv:int num:int sort:int type:int icon:text', fiefs())
tsv.write('main/GoldExp', 'id*:int baseExpLow:int baseExpHigh:int', gold_exp())
tsv.write('battle/GoldBrigandNpc',
      'id*:int lv:int npcType:int radius:int armyNum:int atkArmyNum:int firstAtkDropId:int allDropId:int winAtkDropId:int lastAtkDropId:int overDropId:int '
      'failAtkDropId:int appearRate:int dataNum:int npcId:int', gold_camps())
tsv.write('main/OrePoint', 'Id*:int oreAreaType:int x:int y:int des:any pointStandPoint:int pointType:int resId:int', ore_points())
tsv.write('../../Ui/WorldMap/GridConfig',
      'id*:int Pos:text Zorder:int bSmallCity:int cityCsbPath:text surfaceCsbPath:text cityName:text cityPos:text cityCenterRelativePos:text '
      'fieFRelativePos:text goldRelativePos:text goldMine:int oreAreaId:int posNet:text noCity:int', grid())
tsv.replace('goods/DropPack', packs(), lambda id: 16100000 <= id < 16500000)
lineups, people = zip(*teams())
tsv.replace('battle/NPCDefine', lineups, lambda id: 80000 <= id < 90000)
tsv.replace('battle/NPCHero', sum(people, []), lambda id: 800000 <= id < 900000)
