"""Tasks of a new player's first seven days, with their packs.

A day has four pages: gifts, campaign, heroes, city. A task's id is day, page and place; the tasks of one day and page pay alike.
In Item and DropPack it renews its own packs, 4071..., and keeps all others.
"""
from tsv import replace, write

CASH, RECRUIT, REFINE, SWEEP, STAR, JADE, SOULS, ASSAULT = 30020023, 30010007, 30010004, 30010034, 30010003, 30010046, 30010005, 30010033
COPPER, WOOD, BOOK, KING = 30010016, 30010021, 30010063, 30021001  # the smallest of their kind, the next ones follow
SPEED = {10: 30010029, 30: 30010078, 60: 30010030, 300: 30010073}  # by minutes

# day: recharge, half price, contents of the login gift, of the recharge pack and of the half-price pack
GIFTS = [
    ("充值98元", 160,
     [(KING + 1, 2), (BOOK + 1, 10), (COPPER + 2, 2), (RECRUIT, 3)],
     [(CASH, 200), (BOOK + 2, 5), (RECRUIT, 10)],
     [(BOOK + 2, 5), (RECRUIT, 10), (SPEED[60], 5)]),
    ("充值198元", 170,
     [(RECRUIT, 10), (BOOK + 1, 20), (COPPER + 2, 3)],
     [(CASH, 400), (BOOK + 2, 10), (RECRUIT, 15)],
     [(REFINE, 200), (COPPER + 3, 3), (WOOD + 3, 3)]),
    ("充值648元", 230,
     [(31133001, 1), (REFINE, 100), (COPPER + 2, 4)],
     [(80004001, 1), (CASH, 1200), (BOOK + 3, 2)],
     [(31113001, 1), (31123001, 1), (REFINE, 200)]),
    ("充值98元", 300,
     [(33010103, 1), (33010203, 1), (REFINE, 100)],
     [(CASH, 200), (33010104, 1), (RECRUIT, 10)],
     [(33010104, 1), (33010204, 1), (STAR, 20)]),
    ("充值198元", 350,
     [(BOOK + 2, 10), (JADE, 20), (COPPER + 3, 1)],
     [(CASH, 400), (JADE, 40), (BOOK + 2, 15)],
     [(BOOK + 3, 2), (JADE, 50), (STAR, 30)]),
    ("充值328元", 400,
     [(SOULS, 1000), (ASSAULT, 5), (SPEED[300], 2)],
     [(CASH, 600), (SOULS, 2000), (BOOK + 3, 2)],
     [(SOULS, 3000), (SPEED[300], 5), (KING + 2, 2)]),
    ("充值648元", 450,
     [(80004008, 1), (BOOK + 2, 10), (COPPER + 3, 2)],
     [(80004003, 1), (CASH, 1200), (BOOK + 3, 3)],
     [(32014008, 20), (STAR, 50), (BOOK + 3, 3)]),
]

STAGE, ELITE, FLOOR = 201, 202, 203
HERO_LEVEL, HEROES, HERO_STAR, GEAR = 301, 302, 303, 304
RESIDENCE, ACADEMY, KING_LEVEL, ARENA, FRIENDS, GUILD = range(401, 407)


def stage(number):
    return f"第{number // 100 % 1000}章第{number % 100}关"


# kind: (title, subtitle, go button)
KINDS = {
    STAGE: ("征战四方", lambda n: "通关普通战役" + stage(n), 9001),
    ELITE: ("精英试炼", lambda n: "通关精英战役" + stage(n), 9002),
    FLOOR: ("勇闯真武阁", "真武阁通过第{}层", 2001),
    HERO_LEVEL: ("勤练武艺", "任意武将达到{}级", 1001),
    HEROES: ("广纳贤才", "拥有{}名武将", 5001),
    HERO_STAR: ("更上层楼", "任意武将达到{}星", 1004),
    GEAR: ("披坚执锐", "任意武将穿戴{}件装备", 1002),
    RESIDENCE: ("扩建太守府", "太守府达到{}级", 15001),
    ACADEMY: ("钻研计略", "计略府达到{}级", 16001),
    KING_LEVEL: ("威望日隆", "君主等级达到{}级", 9001),
    ARENA: ("竞技扬名", "竞技场进入前{}名", 6001),
    FRIENDS: ("广交好友", "拥有{}名好友", 7001),
    GUILD: ("志同道合", "加入一个公会", 8001),
}

# day: tasks of the campaign, of the heroes, of the city
TASKS = [
    ([(STAGE, 102), (STAGE, 104), (STAGE, 106), (STAGE, 108), (STAGE, 110), (STAGE, 203)],
     [(HERO_LEVEL, 5), (HERO_LEVEL, 8), (HEROES, 3), (GEAR, 2)],
     [(RESIDENCE, 3), (RESIDENCE, 5), (KING_LEVEL, 5), (KING_LEVEL, 8)]),
    ([(STAGE, 205), (STAGE, 207), (STAGE, 209), (STAGE, 210)],
     [(HERO_LEVEL, 10), (HERO_LEVEL, 12), (HEROES, 5), (GEAR, 4)],
     [(RESIDENCE, 8), (ACADEMY, 3), (KING_LEVEL, 10), (FRIENDS, 1)]),
    ([(STAGE, 302), (STAGE, 305), (STAGE, 307), (STAGE, 310)],
     [(HERO_LEVEL, 15), (HERO_STAR, 1), (GEAR, 6)],
     [(RESIDENCE, 10), (ACADEMY, 5), (KING_LEVEL, 14), (GUILD, 1)]),
    ([(STAGE, 405), (STAGE, 410), (ELITE, 100105), (FLOOR, 10)],
     [(HERO_LEVEL, 18), (HEROES, 8), (HERO_STAR, 2)],
     [(RESIDENCE, 13), (ACADEMY, 8), (KING_LEVEL, 17), (ARENA, 5000)]),
    ([(STAGE, 505), (STAGE, 510), (ELITE, 100110), (FLOOR, 15)],
     [(HERO_LEVEL, 20), (HERO_LEVEL, 22), (HEROES, 10)],
     [(RESIDENCE, 16), (ACADEMY, 10), (KING_LEVEL, 20), (FRIENDS, 5)]),
    ([(STAGE, 605), (STAGE, 610), (ELITE, 100205), (FLOOR, 20)],
     [(HERO_LEVEL, 24), (HERO_STAR, 3), (HEROES, 12)],
     [(RESIDENCE, 18), (ACADEMY, 13), (KING_LEVEL, 23), (ARENA, 2000)]),
    ([(STAGE, 705), (STAGE, 710), (ELITE, 100210), (FLOOR, 30)],
     [(HERO_LEVEL, 26), (HERO_LEVEL, 28), (HEROES, 15)],
     [(RESIDENCE, 20), (ACADEMY, 15), (KING_LEVEL, 25), (ARENA, 1000)]),
]
PAGES = ["登录礼包", "首充礼包", "半价礼包", "征战奖励", "培养奖励", "建设奖励"]


def pay(page, day):
    """What a task of the campaign, of the heroes or of the city pays."""
    return [[(COPPER + 1, 2 * day), (SWEEP, 5), (30010001, 1)],
            [(BOOK + 1, 3 * day), (RECRUIT, 1), (REFINE, 10 * day)],
            [(WOOD + 1, 2 * day), (SPEED[30], day), (KING, day)]][page]


tasks, items, drops = [], [], []
for day, ((recharge, price, *gifts), pages) in enumerate(zip(GIFTS, TASKS), 1):
    pack = 40710000 + 100 * day
    tasks += [(1000 * day + 101, day, 101, 0, "登录有礼", "", pack + 1, 0),
              (1000 * day + 102, day, 102, recharge, "当日首充", "", pack + 2, 12001),
              (1000 * day + 103, day, 103, price, "半价折扣", "", pack + 3, 0)]
    for page, wanted in enumerate(pages, 2):
        for place, (kind, number) in enumerate(wanted, 1):
            title, target, jump = KINDS[kind]
            target = target(number) if callable(target) else target.format(number)
            tasks.append((1000 * day + 100 * page + place, day, kind, number, title, target, pack + 2 + page, jump))
    for kind, contents in enumerate(gifts + [pay(page, day) for page in range(3)], 1):
        items.append((pack + kind, f"第{day}天{PAGES[kind - 1]}", "打开后获得其中全部物品。", "", "item_icon_id40010001", 3, 8, 81, 1, 1, 0, 0, 0, 0, 0, "", "", 0))
        for place, (entity, number) in enumerate(contents, 1):
            drops.append(((pack + kind) % 1000000 * 10 + 10000000 + place, pack + kind, entity, number, number, 10000000, 0))

write("main/sevendayaward", "id*:int dayCount:int checkType:int checkNum:any des1:text des2:text dropEntId:int jumpID:int", tasks)
write("main/sevendayawarddes", "Id*:int des:text",
      enumerate(["升级有好礼", "招贤得良将", "神兵添虎翼", "宝石耀锋芒", "兵法传三军", "整军备国战", "太史慈来投"], 1))
replace("goods/Item", items, lambda id: id // 10000 == 4071)
replace("goods/DropPack", drops, lambda id: id // 100000 == 171)
