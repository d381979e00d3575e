"""Heroes, the bonds between them, their levels and what their stars cost.

A hero's id is 8000, its quality less one and a running number; its fragments are item 3201 with the same last four digits.
"""
from skills import BOW, FOOT, HORSE, SAGE, skill_id
from tsv import read, write

WU, WEI, SHU, LV, YUAN, OTHERS = 1, 2, 3, 4, 5, 6
WOMEN = {"吕绮玲", "孙尚香", "黄月英", "貂蝉"}
MODELS = {"ganning", "guanyu", "lvqiling", "taishici", "zhangliao", "zhaoyun", "zhouyu", "simayi", "dongzhuo", "yuanshao"}  # figures of their own
TROOPS = {HORSE: ("QiBing", (6, 8, 10)), FOOT: ("BuBing", (6, 4, 6)), BOW: ("GongBing", (10, 6, 8)), SAGE: ("MouShi", (8, 6, 6))}  # hit, dodge, crit

# quality: (hero souls for a fragment, fragments for the hero, growth in tenths, stars to win, skill rate)
QUALITIES = {2: (3, 10, 150, 4, 0), 3: (5, 20, 200, 4, 2), 4: (10, 30, 250, 9, 4), 5: (30, 50, 400, 14, 6), 6: (100, 80, 700, 14, 10)}

# quality: (name, picture name, troops, country, skill, attack-defence-physique-strategy, description)
HEROES = {
    2: [
        ("蒋钦", "jiangqin", BOW, WU, "弱点洞悉", "12,12,12,12", "江表虎臣，出身草莽，弓马娴熟。"),
        ("潘凤", "panfeng", FOOT, OTHERS, "重击", "14,12,14,8", "冀州上将，手提大斧，号称无人能敌。"),
        ("廖化", "liaohua", HORSE, SHU, "乘胜追击", "13,12,13,10", "久历战阵，随军征战数十载的蜀中老将。"),
        ("简雍", "jianyong", SAGE, SHU, "圣手", "8,11,12,17", "能言善辩，不拘礼法，昭烈帝少时旧友。"),
    ],
    3: [
        ("华雄", "huaxiong", HORSE, OTHERS, "乘胜追击", "19,14,16,11", "关西骁将，镇守汜水关，连斩联军数将。"),
        ("程普", "chengpu", FOOT, WU, "重击", "15,17,16,12", "三世老臣，江东诸将皆以程公相称。"),
        ("韩当", "handang", BOW, WU, "驱散射击", "17,14,15,14", "便弓马，有膂力，辗转征伐无役不从。"),
        ("糜竺", "mizhu", SAGE, SHU, "回春", "9,15,15,21", "徐州巨富，倾尽家财资助军旅。"),
    ],
    4: [
        ("张郃", "zhanghe", HORSE, WEI, "风卷残云", "21,19,18,18", "用兵巧变，善处营阵，料敌无不如计。"),
        ("文丑", "wenchou", HORSE, YUAN, "乘胜追击", "25,17,20,14", "河北名将，枪马纯熟，勇冠三军。"),
        ("吕绮玲", "lvqiling", HORSE, LV, "越战越勇", "23,18,19,16", "温侯之女，自幼习武，方天戟下不让须眉。"),
        ("徐晃", "xuhuang", FOOT, WEI, "破釜沉舟", "22,20,19,15", "治军严整，长驱直入，有周亚夫之风。"),
        ("黄盖", "huanggai", FOOT, WU, "血战", "19,21,22,14", "忠勇老将，甘受皮肉之苦以成大计。"),
        ("颜良", "yanliang", FOOT, YUAN, "石破惊天", "25,18,20,13", "河北上将，性情刚烈，威震诸侯。"),
        ("孙尚香", "sunshangxiang", BOW, WU, "一石二鸟", "22,17,17,20", "江东郡主，才捷刚猛，侍婢皆执刀而立。"),
        ("凌统", "lingtong", BOW, WU, "驱散射击", "22,18,19,17", "少年从军，轻侠好义，临阵奋不顾身。"),
        ("陈宫", "chengong", SAGE, LV, "致命巫毒", "13,18,18,27", "刚直多智，有谋而主不能用。"),
        ("黄月英", "huangyueying", SAGE, SHU, "圣手", "12,18,18,28", "沔南才女，精通机关巧术。"),
        ("曹洪", "caohong", FOOT, WEI, "血战", "21,21,21,14", "家富而忠烈，曾以坐骑让主脱险。"),
        ("于禁", "yujin", FOOT, WEI, "横扫千军", "20,23,19,16", "持军最严，临乱而阵脚不移。"),
        ("文聘", "wenpin", FOOT, WEI, "石破惊天", "20,22,21,15", "镇守江夏数十载，威震敌国。"),
        ("高顺", "gaoshun", FOOT, LV, "破釜沉舟", "22,22,19,15", "清白有威，所将陷阵营每战必克。"),
        ("李典", "lidian", HORSE, WEI, "乘胜追击", "20,20,18,20", "好学问，敬贤士，军中称为长者。"),
        ("张绣", "zhangxiu", HORSE, OTHERS, "龙行虎步", "23,18,18,17", "北地枪王，宛城一战惊破敌胆。"),
        ("曹纯", "caochun", HORSE, WEI, "夜幕奇袭", "22,19,18,17", "督虎豹骑，所将皆天下骁锐。"),
        ("蔡瑁", "caimao", BOW, OTHERS, "箭雨纷飞", "19,19,18,20", "荆襄大族，尤善水战。"),
        ("黄祖", "huangzu", BOW, OTHERS, "穿云强弩", "21,19,20,15", "据守江夏，蒙冲强弩横截大江。"),
        ("李儒", "liru", SAGE, OTHERS, "致命巫毒", "13,17,17,29", "心狠多谋，为虎作伥。"),
    ],
    5: [
        ("吕布", "lvbu", HORSE, LV, "无双", "34,21,25,16", "人中吕布，马中赤兔，天下武勇无出其右。"),
        ("刘备", "liubei", FOOT, SHU, "同仇敌忾", "22,26,25,23", "弘毅宽厚，知人待士，折而不挠。"),
        ("赵云", "zhaoyun", HORSE, SHU, "龙行虎步", "28,24,24,20", "常山赵子龙，一身是胆，七进七出。"),
        ("周瑜", "zhouyu", SAGE, WU, "火烧连营", "17,22,22,35", "雄姿英发，谈笑间樯橹灰飞烟灭。"),
        ("张辽", "zhangliao", HORSE, WEI, "夜幕奇袭", "28,23,23,22", "八百破十万，威震逍遥津。"),
        ("黄忠", "huangzhong", BOW, SHU, "穿云强弩", "31,22,23,20", "老当益壮，开硬弓百发百中。"),
        ("关羽", "guanyu", FOOT, SHU, "武神英魂", "31,24,25,16", "义薄云天，万军之中取上将首级。"),
        ("太史慈", "taishici", BOW, WU, "一石二鸟", "29,22,24,21", "信义笃烈，猿臂善射，弦不虚发。"),
        ("典韦", "dianwei", FOOT, WEI, "血战", "30,24,29,13", "古之恶来，双戟重八十斤，死守营门。"),
        ("甘宁", "ganning", BOW, WU, "弱点洞悉", "30,22,23,21", "锦帆铃响，百骑劫营，江表虎臣。"),
        ("郭嘉", "guojia", SAGE, WEI, "致命巫毒", "16,21,21,38", "才策谋略，世之奇士，算无遗策。"),
        ("马超", "machao", HORSE, SHU, "风卷残云", "31,22,25,18", "西凉锦马超，铁骑过处敌胆俱寒。"),
        ("夏侯渊", "xiahouyuan", BOW, WEI, "箭雨纷飞", "29,22,23,22", "虎步关右，三日五百，六日一千。"),
        ("张飞", "zhangfei", FOOT, SHU, "横扫千军", "32,23,28,13", "据水断桥，一声怒喝退敌百万。"),
        ("貂蝉", "diaochan", SAGE, OTHERS, "回春", "15,22,22,37", "闭月之容，以柔肩担起连环大计。"),
        ("许褚", "xuchu", FOOT, WEI, "石破惊天", "31,25,29,12", "容貌雄毅，倒拽牛尾，人称虎痴。"),
        ("曹仁", "caoren", FOOT, WEI, "同仇敌忾", "25,29,26,17", "天人之勇，坚城之下屡挫强敌。"),
        ("庞德", "pangde", HORSE, WEI, "越战越勇", "31,23,25,17", "抬棺死战，白马将军名动三军。"),
        ("陆逊", "luxun", SAGE, WU, "火烧连营", "17,23,21,36", "忍辱负重，一炬而定江陵。"),
        ("贾诩", "jiaxu", SAGE, WEI, "九天落雷", "15,22,22,37", "算无遗策，经达权变，乱世独善其身。"),
    ],
    6: [
        ("曹操", "caocao", SAGE, WEI, "整军待发", "27,29,28,36", "治世之能臣，乱世之枭雄。"),
        ("诸葛亮", "zhugeliang", SAGE, SHU, "九天落雷", "21,28,27,44", "运筹帷幄，鞠躬尽瘁，死而后已。"),
        ("孙策", "sunce", HORSE, WU, "勇冠三军", "37,28,30,25", "江东小霸王，转斗千里，尽有江南之地。"),
        ("孙坚", "sunjian", FOOT, WU, "石破惊天", "35,31,32,22", "江东猛虎，讨董先锋，破虏将军。"),
        ("孙权", "sunquan", BOW, WU, "箭雨纷飞", "32,29,28,31", "坐断东南，年少万兜鍪，亲射猛虎。"),
        ("司马懿", "simayi", SAGE, WEI, "九天落雷", "22,29,27,42", "深藏若虚，鹰视狼顾，忍天下之所不能忍。"),
        ("董卓", "dongzhuo", FOOT, OTHERS, "横扫千军", "35,32,34,19", "西凉铁骑入洛阳，废立由心，天下侧目。"),
        ("袁绍", "yuanshao", BOW, YUAN, "箭雨纷飞", "31,30,29,30", "四世三公，雄踞河北四州之地。"),
    ],
}

GAINS = {"攻": ("HERO_POWER", "攻击"), "防": ("HERO_SKILL", "防御"), "体": ("HERO_INTEL", "体魄"), "谋": ("HERO_STRATEGY", "谋略")}
# bond: its heroes; each gains what stands after its name, in percent
BONDS = [
    ("英雄美人", "吕布 攻10", "貂蝉 谋10"), ("父女情深", "吕绮玲 攻10", "吕布"), ("桃园结义", "刘备 防10", "关羽 攻10", "张飞 体10"),
    ("五虎上将", "关羽 攻15", "张飞 攻15", "赵云 攻15", "马超 攻15", "黄忠 攻15"), ("如鱼得水", "刘备 体10", "诸葛亮 谋10"),
    ("琴瑟和鸣", "诸葛亮 防10", "黄月英 谋10"), ("江东双璧", "孙策 攻10", "周瑜 谋10"), ("神亭酣战", "孙策 体10", "太史慈 攻10"),
    ("父子虎臣", "孙坚 攻10", "孙策 防10", "孙权 防10"), ("兄妹同心", "孙权 攻10", "孙尚香 攻10"), ("苦肉之计", "周瑜 攻10", "黄盖 体10"),
    ("化敌为友", "甘宁 攻10", "凌统 攻10"), ("江表虎臣", "蒋钦 攻8", "程普 防8", "韩当 攻8", "黄盖 防8"), ("遗计定辽", "曹操 谋10", "郭嘉 谋10"),
    ("宿卫忠勇", "曹操 防10", "典韦 体10"), ("曹魏良将", "张辽 攻10", "徐晃 攻10", "张郃 攻10"), ("虎步关右", "夏侯渊 攻10", "张郃 防8"),
    ("河北庭柱", "颜良 攻10", "文丑 攻10"), ("白门同心", "吕布 体10", "陈宫 谋10"), ("元从故旧", "刘备 攻8", "简雍 谋8", "糜竺 谋8"),
    ("汜水扬威", "华雄 攻8", "潘凤 体8"), ("千里相随", "关羽 体8", "廖化 攻8"),
    ("虎卫双雄", "许褚 体10", "典韦 攻10"), ("宗室干城", "曹仁 防10", "曹洪 体10", "曹纯 攻10"),
    ("魏室良将", "于禁 防8", "李典 谋8", "曹仁 攻8"), ("宛城之变", "张绣 攻10", "贾诩 谋10"), ("抬棺决战", "庞德 攻10", "关羽 体8"),
    ("陷阵之志", "高顺 攻10", "吕布 防8"), ("荆襄水师", "蔡瑁 攻8", "黄祖 攻8", "文聘 防8"), ("废立专权", "董卓 体10", "李儒 谋10", "华雄 攻8"),
    ("棋逢对手", "司马懿 谋10", "诸葛亮 体8"), ("夷陵烈火", "陆逊 谋10", "孙权 防8"), ("四世三公", "袁绍 防10", "颜良 体8", "文丑 体8"),
]
# equipment that is more to one hero than to others
RELICS = [("方天戟谱", "吕布 攻15"), ("丈八矛谱", "张飞 攻15"), ("万石弓谱", "黄忠 攻15"), ("白羽扇谱", "诸葛亮 谋15"), ("青龙刀", "关羽 攻15"),
          ("麒麟枪", "赵云 攻12"), ("飞熊斧", "徐晃 攻12"), ("鸾凤弓", "孙尚香 攻12"), ("霸王枪", "孙策 攻15"), ("倚天剑", "曹操 攻15"),
          ("孟德新书", "曹操 谋12"), ("孙子兵法", "孙坚 体12"), ("六韬", "周瑜 谋12")]

ABOUT = {hero[0]: (quality, *hero) for quality, heroes in HEROES.items() for hero in heroes}
IDS = {hero[0]: 80000000 + (quality - 1) * 1000 + n for quality, heroes in HEROES.items() for n, hero in enumerate(heroes, 1)}


def fates():
    rows = []

    def add(type, name, text, hero, gain, needs):
        key, word = GAINS[gain[0]]
        id = type * 1000 + 100000 + 1 + sum(r[1] == type for r in rows)
        rows.append([id, type, needs, IDS[hero] if type == 2 else 0, name, f"{text}，增加{hero}{gain[1:]}%{word}", f"{key},{gain[1:]},p",
                     f"skill_icon_id{skill_id(ABOUT[hero][5])}", hero])

    for name, *members in BONDS:
        members = [m.split() for m in members]
        names = [m[0] for m in members]
        for hero, *gain in members:
            if gain:
                add(1, name, f"{'、'.join(names)}同在阵中", hero, gain[0], ",".join(str(IDS[n]) for n in names))
    items = {row["itemName"]: row["entId"] for row in read("goods/Item")}
    for thing, hero in RELICS:
        hero, gain = hero.split()
        add(2, thing, f"{hero}装备{thing}", hero, gain, items[thing])
    return rows


def level_exps():
    """Experience of levels 1 to 100: even steps up to 9, then curves through the fixed levels that add up to the fixed totals."""
    exps = [50 * n for n in range(1, 10)]
    fixed = [(10, 700, 2950), (50, 144400, 2110100), (90, 684800, 16678300), (100, 1392900, 27543600)]
    for (low, start, before), (high, end, total) in zip(fixed, fixed[1:]):
        exps.append(start)
        steps, rest = high - low, total - end - before
        at = [k / steps for k in range(1, steps)]
        bend = (rest - start * len(at) - (end - start) * sum(t ** 3 for t in at)) / ((end - start) * sum(t - t ** 3 for t in at))
        part = [round((start + (end - start) * (bend * t + (1 - bend) * t ** 3)) / 50) * 50 for t in at]
        left = (rest - sum(part)) // 50
        for k in range(abs(left)):  # what rounding left over
            part[-1 - k % len(part)] += 50 if left > 0 else -50
        exps += part
    return exps + [end]


def main():
    bonds = fates()
    heroes, stars = [], []
    grow = {int(row["relifeNum"]): int(row["grow"]) for row in read("battle/RelifeGrowingLimit")}
    for quality, rows in HEROES.items():
        soul_price, soul_count, growing, relifes, skill_rate = QUALITIES[quality]
        for name, picture, troops, country, skill, values, about in rows:
            id = IDS[name]
            fragment = id - 80000000 + 32010000
            family, (hit, dodge, crit) = TROOPS[troops]
            head = f"hero_head_{picture}"
            heroes.append([
                id, name, about, quality, troops, growing, values, 250, 250, 250, 250, hit + quality, dodge + quality, crit + quality, skill_rate,
                skill_id(skill), ",".join(str(f[0]) for f in bonds if f[-1] == name), fragment, soul_count, soul_price, soul_price * soul_count, 0,
                f"{picture}_{len(heroes) // 6 + 1}", f"{head}_1", f"{head}_0", f"{head}_2",
                picture if picture in MODELS else f"heroModelMatrix{family}", "heroSkillPuTongGongJi", "0.5,0.5",
                f"skill_hero_{picture}" if quality > 4 else "", 1 if name in WOMEN else 2, relifes,
                1, 1, 1, 1, troops % 10, country, 0, 100, 3 if troops in (BOW, SAGE) else 1, 1, 100, fragment, 0, ""])
            for star in range(1, relifes + 1):
                stars.append([f"{id}_{star}", id, star, 30010003, 5 * star if star > 1 else 4, 5 * (star - 1), grow[star], skill_id(skill, star + 2), f"进阶{star}",
                              f"增加{grow[star] // 10}点成长"])

    write("hero/SysHero", "entId*:int name:text heroDesc:text evaluate:int armyEntId:int growing:int originalvalue:text power:int skill:int intel:int strategy:int "
          "addHit:int addDodge:int addCrit:int addskill:int heroSkillId:int heroFateIds:text soulEntId:int soulNum:int soulJianghun:int jianghun:int "
          "heroCardId:int card:text profile:text picPath:text circle:text model:text skeletonFile:text posRatio:text skillPic:text chartr:int relifeNum:int "
          "level:int gen:int era:int type:int careerId:int countryId:int featureId:int frequency:int attackRange:int moveRange:int mobility:int dropSoul:int "
          "heroGem:int strongProp:text", heroes)
    write("hero/HeroFate", "Id*:int type:int reqIds:any entId:int fateName:text fateDesc:text value:text icon:text", [f[:-1] for f in bonds])
    write("battle/RelifeLimit", "Id*:text sysHeroId:int relifeNum:int entId:int entNum:int heroCardNum:int addGrowing:int heroSkillId:int name:text relifeDesc:text",
          stars)

    total, levels = 0, []
    for level, exp in enumerate(level_exps(), 1):
        total += exp
        levels.append([level, exp, total])
    write("hero/HeroExp", "Id*:int exp:int exp2:int", levels)


if __name__ == "__main__":
    main()
