"""The tavern: what a draw costs at each noble level, and the packs it draws from, one for each quality and troop type."""
from heroes import HEROES, IDS
from skills import BOW, FOOT, HORSE, SAGE
from tsv import replace, write

RECRUIT_ORDER = 30010007
TROOPS = [HORSE, FOOT, BOW, SAGE]


def packs(*qualities):
    return [40700000 + quality * 100 + n for quality in qualities for n in range(1, 5)]


# kind of draw: (one, ten, item, free draws, their period in seconds, packs: drawn, free, guaranteed, all; draws to the guaranteed one)
DRAWS = {
    1: (0, 0, RECRUIT_ORDER, 5, 600, packs(2, 3), packs(2, 3), [0], packs(2, 3), 0, 0),
    2: (50, 500, 0, 1, 86400, packs(3, 4), packs(3, 4), [0], packs(3, 4), 0, 0),
    3: (200, 1800, 0, 1, 259200, packs(3, 4, 5, 6), packs(3, 4, 5), packs(4, 5), packs(2, 3, 4, 5, 6), "3,10", 10),
}


def main():
    rows = []
    for kind, draw in DRAWS.items():
        for noble in range(13):
            cells = [",".join(map(str, cell)) if isinstance(cell, list) else cell for cell in draw]
            rows.append([kind * 100 + noble + 1, kind, noble, *cells])
    write("battle/HeroPub", "id*:int type:int vipLv:int cash:int cash10:int item:int freeNum:int freePeriod:int dropPackId:any freeDropPackId:any "
          "luckDropPackId:any allDropPackId:any luckNum:any luckNum2:any", rows)

    drops = []
    for quality, heroes in HEROES.items():
        for pack, troops in zip(packs(quality), TROOPS):
            id = pack % 1000 * 100 + 17000000
            for name in (hero[0] for hero in heroes if hero[2] == troops):
                fragment = IDS[name] - 80000000 + 32010000
                drops += [[id + 1, pack, IDS[name], 1, 1, 0, 20], [id + 2, pack, fragment, 3, 5, 0, 80]]
                id += 2
    replace("goods/DropPack", drops, lambda id: 17000000 < id < 17100000)


if __name__ == "__main__":
    main()
