"""What the city's shops offer: one list for both editions of the ingot shop, silver goods at ten times the price for gold, heroes by their worth.

Run from the repo's root, after heroes.py.
"""
from tsv import read, write

SOULS, INGOTS, SILVER = 2, 3, 4  # what the mystery shop's goods are paid with

# item, daily limits of noble levels 0 to 12, prices; in the order shown
INTERIOR, MILITARY = 11, 13
POTIONS = "2,3,3,3,4,4,4,5,5,5,6,6,7"
TOKENS = "3,3,4,4,5,5,6,6,7,7,8,8,10"
MANY = ",".join(["60"] * 13)
INGOT_SHOP = {
    MILITARY: [(30010002, POTIONS, "25,50,50,75,75,100,150"), (30010003, MANY, 8), (30010006, TOKENS, "20,20,30,30,40,40,50,50,60,60"),
               (30010082, TOKENS, "20,20,30,30,40,40,50,50,60,60"), (30010070, "", 30), (30010072, "", 30), (30010087, "", 80),
               (30010036, "", 50), (30010034, "", 2), (30010079, "", 100)],
    INTERIOR: [(30020022, "1,1,1,1,2,2,2,2,3,3,3,3,3", "30,40,50"), (30010059, "", 5), (30010058, "", 50), (30010007, MANY, 20),
               (30010020, "", 20), (30010025, "", 20), (30010030, "", 30), (30010073, "", 120), (30010068, "", 100), (30010081, "", 200),
               (30010035, "", 500)],
}

# item, how many, full price in silver, discount of each purchase in tenths
BARTER = [
    (30010005, 200, 1000, "2,3,4,6"), (30010003, 10, 800, "5,6,8"), (30010004, 50, 500, "5,6,8,10"), (30010057, 20, 500, "6,8"),
    (30010077, 20, 500, "6,8"), (30010032, 5, 200, 10), (30010033, 5, 200, 10), (30010069, 3, 300, "8,10"), (30010070, 1, 500, 10),
    (30010071, 3, 300, "8,10"), (30010072, 1, 500, 10), (30010087, 1, 800, "8,10"), (30020003, 1, 400, "5,8,10"), (30010088, 1, 900, 10),
    (30010089, 1, 900, 10), (30010090, 1, 900, 10), (33020101, 1, 600, "8,10"), (33020201, 1, 600, "8,10"), (33020301, 1, 600, "8,10"),
    (33020401, 1, 600, "8,10"), (33010102, 1, 500, 10), (33010402, 1, 500, 10), (33010702, 1, 500, 10), (33010902, 1, 500, 10),
    (31313001, 5, 700, "8,9,10"), (31323001, 5, 700, "8,9,10"), (31333001, 5, 700, "8,9,10"), (31343001, 5, 700, "8,9,10"),
    (30010046, 10, 800, "8,10"), (31315001, 5, 3000, 10), (31325001, 5, 3000, 10), (31335001, 5, 3000, 10), (31335002, 5, 3000, 10),
    (31345001, 5, 3000, 10), (31413009, 5, 3000, 10), (30010079, 1, 300, 10),
]
SILVER_ONLY = {30010079}  # gold is won in the contest that this is used in

# items for ingots: how many, price, how often drawn
NOBLE_ITEMS = [
    (30010002, 5, 200, 100), (30010003, 50, 320, 100), (30010046, 50, 400, 100), (30010004, 100, 150, 100), (30010066, 2, 300, 50), (30010087, 5, 350, 100), (30010034, 50, 80, 100), (30010088, 3, 280, 50),
    (30010089, 3, 280, 50), (30010090, 3, 280, 50), (33020105, 1, 680, 50), (33020205, 1, 680, 50), (33020305, 1, 680, 50),
    (33020405, 1, 680, 50), (31315001, 10, 850, 20), (31325001, 10, 850, 20), (31335001, 10, 850, 20), (31335002, 10, 850, 20),
    (31345001, 10, 850, 20), (31413009, 10, 850, 20), (31424001, 10, 980, 20), (31424002, 10, 980, 20),
    (31424003, 10, 980, 20), (31424004, 10, 980, 20),
]


def ingot_shop():
    rows = []
    for shelf, (tab, goods) in enumerate(INGOT_SHOP.items(), 1102):
        for place, (item, limits, prices) in enumerate(goods, 1):
            rows.append([1000 * shelf + place, item, tab, len(rows) + 1, limits, prices, 4, 3, 0, 0, 0])
    for edition in ("AND", "IOS"):
        write(f"goods/ShopItem{edition}", "id*:int itemId:int catagory:int sortId:int maxNum:text prices:any "
              "shopType:int dType:int isShow:int subType:int vip:int", rows)


def barter(table, first, times, goods):
    rows = []
    for id, (item, count, full, discounts) in enumerate(goods, first):
        tenths = str(discounts).split(",")
        rows.append([id, item, count, len(tenths), ",".join(str(full * times * int(d) // 10) for d in tenths), discounts])
    write(table, "id*:int itemId:int itemNum:int buyLimit:int price:any discount:any", rows)


def heroes(*qualities):
    """The heroes of these qualities with the price of one fragment in hero souls."""
    for hero in read("hero/SysHero"):
        if int(hero["evaluate"]) in qualities:
            yield hero, int(hero["soulJianghun"]) * 16 // 5


def mystery_shop():
    """Five fragments of each hero; once the blessing is full, whole heroes and rare goods."""
    rows = []

    def add(group, item, count, cost, price):
        id = 10000000 + group * 1000 + sum(row[1] == group for row in rows) + 1
        rows.append([id, group, item, count, cost, price, 1515, 16, 1, "mysticShopNormalScript", 0])

    for hero, price in heroes(3, 4, 5, 6):
        add(0, hero["soulEntId"], 5, SOULS, price * 5)
    for hero, price in heroes(5, 6):
        add(0, hero["soulEntId"], 5, INGOTS, price * 5 // 4)
    for hero, price in heroes(4):
        add(0, hero["soulEntId"], 5, SILVER, price * 15)
    for group, quality in ((1, 5), (2, 4)):
        for hero, price in heroes(quality):
            add(group, hero["entId"], 1, SOULS, price * int(hero["soulNum"]) * 8 // 10)
    for hero, price in heroes(6):
        add(3, hero["soulEntId"], 10, SOULS, price * 8)
    for item, count, price in ((30010003, 50, 250), (30010046, 50, 300), (30010087, 5, 280), (30010066, 2, 240)):
        add(4, item, count, INGOTS, price)
    write("goods/mysticshopitem", "shopItemId*:int groupId:int itemId:int itemNum:int costType:int costNum:int wight1:int buyCountLimit:int type:int "
          "showLimitScript:text scriptParams:int", rows)


def noble_shop():
    rows = [[hero["soulEntId"], 10, price * 8, SOULS, 3, 100 if hero["evaluate"] < "6" else 50] for hero, price in heroes(4, 5, 6)]
    rows += [[hero["entId"], 1, price * int(hero["soulNum"]) // 4, INGOTS, 2, 20] for hero, price in heroes(4)]
    rows += [[item, count, price, INGOTS, 4, weight] for item, count, price, weight in NOBLE_ITEMS]
    write("goods/vipshopitem", "id*:int itemId:int itemNum:int price:int costType:int groupId:int weight:int",
          [[id, *row] for id, row in enumerate(rows, 1001)])


if __name__ == "__main__":
    ingot_shop()
    barter("goods/silvershopitem", 1001, 1, BARTER)
    barter("goods/goldmineshopitem", 1, 10, [goods for goods in BARTER if goods[0] not in SILVER_ONLY])
    mystery_shop()
    noble_shop()
