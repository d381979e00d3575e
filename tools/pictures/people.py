"""Heroes, players and other people as drawn busts."""
import random

from kit import *

SKIN, PALE, TAN, RED_SKIN = "#f3c9a0", "#f8dcc0", "#d9a172", "#d9704a"
BLACK, GREY_HAIR, WHITE = "#2b2224", "#8d8a88", "#e9e6e0"
WU, WEI, SHU, QUN, NEUTRAL = "#c23a2b", "#2f6fb0", "#3c9a4a", "#8e44ad", "#8a7a62"


class Look:
    """What tells one face from another."""

    def __init__(self, name, robe, hat="topknot", beard="", skin=SKIN, hair=BLACK, trim=GOLD, hat_color=None, brows=2.6, lady=False, extra=""):
        self.name, self.robe, self.hat, self.beard, self.skin, self.hair, self.trim = name, robe, hat, beard, skin, hair, trim
        self.hat_color, self.brows, self.lady, self.extra = hat_color or robe, brows, lady, extra


HEROES = {
    "jiangqin": Look("蒋钦", WU, "helmet", "short"),
    "panfeng": Look("潘凤", NEUTRAL, "helmet", "bushy", TAN, hat_color="#8e98a0", extra="axe"),
    "liaohua": Look("廖化", SHU, "scarf", "moustache", hat_color="#d9a021"),
    "jianyong": Look("简雍", SHU, "scholar", "goatee", hat_color="#4b5f58"),
    "huaxiong": Look("华雄", QUN, "helmet", "bushy", RED_SKIN, hat_color="#6a4a3a"),
    "chengpu": Look("程普", WU, "helmet", "long", hair=GREY_HAIR, hat_color="#a8a0a0"),
    "handang": Look("韩当", WU, "bandana", "short", TAN),
    "mizhu": Look("糜竺", SHU, "scholar", "moustache", PALE, hat_color="#7a3f2a"),
    "zhanghe": Look("张郃", WEI, "helmet", "moustache", hat_color="#5f86b0"),
    "wenchou": Look("文丑", "#c79020", "helmet", "bushy", TAN, hat_color="#3f4a55"),
    "lvqiling": Look("吕绮玲", QUN, "feathers", lady=True, skin=PALE, hat_color="#d9607a"),
    "xuhuang": Look("徐晃", WEI, "helmet", "short", hat_color="#dfe6ea"),
    "huanggai": Look("黄盖", WU, "bandana", "long", TAN, hair=WHITE, brows=3.2),
    "yanliang": Look("颜良", "#c79020", "helmet", "long", RED_SKIN, hat_color="#c8a050"),
    "sunshangxiang": Look("孙尚香", WU, "ponytail", lady=True, skin=PALE, hair="#5a2a20"),
    "lingtong": Look("凌统", WU, "ponytail", hat_color="#2f6f8a", skin=PALE),
    "chengong": Look("陈宫", QUN, "scholar", "goatee", hat_color="#5a4a6a"),
    "huangyueying": Look("黄月英", SHU, "buns", lady=True, hair="#a8682c"),
    "lvbu": Look("吕布", "#7a2a6a", "feathers", skin=PALE, brows=3.2),
    "liubei": Look("刘备", SHU, "crown", "moustache"),
    "zhaoyun": Look("赵云", "#dfe8ee", "helmet", skin=PALE, hat_color="#e8eef2", trim="#3f8ad0"),
    "zhouyu": Look("周瑜", WU, "coronet", skin=PALE, hat_color="#f2f0ea"),
    "zhangliao": Look("张辽", WEI, "helmet", "goatee", hat_color="#2f4f7a", brows=3),
    "huangzhong": Look("黄忠", "#d0902f", "helmet", "long", hair=WHITE, hat_color="#d9a84a"),
    "guanyu": Look("关羽", "#2f8a4a", "scarf", "guan", RED_SKIN, hat_color="#2f8a4a", brows=3.4),
    "taishici": Look("太史慈", WU, "bandana", "goatee", hat_color="#2f8a72"),
    "dianwei": Look("典韦", "#6a4a3a", "bald", "bushy", TAN, brows=3.8, extra="scar"),
    "ganning": Look("甘宁", WU, "bandana", "short", TAN, hat_color="#e0a020", extra="bells"),
    "guojia": Look("郭嘉", WEI, "coronet", skin=PALE, hair="#4a3a5a", hat_color="#8fb0d8"),
    "machao": Look("马超", "#e8eef2", "lion", skin=PALE, hat_color="#dfe6ea", trim="#3c9a4a"),
    "xiahouyuan": Look("夏侯渊", WEI, "helmet", "short", TAN, hat_color="#7a8aa0"),
    "zhangfei": Look("张飞", "#3a4a44", "bandana", "bushy", "#c08a62", hat_color="#1f2a2a", brows=4.2),
    "diaochan": Look("貂蝉", "#e87a9a", "phoenix", lady=True, skin=PALE),
    "caocao": Look("曹操", "#26436f", "crown", "goatee", brows=3.4),
    "zhugeliang": Look("诸葛亮", "#eef2ee", "lunjin", "goatee", PALE, hat_color="#4f8a86", extra="fan"),
    "sunce": Look("孙策", "#d8402c", "coronet", hat_color="#e9c46f", brows=3.2),
    "sunjian": Look("孙坚", "#9a2a20", "scarf", "short", TAN, hat_color="#d8402c", brows=3.2),
    "caohong": Look("曹洪", WEI, "helmet", "bushy", hat_color="#c8a050"),
    "yujin": Look("于禁", WEI, "helmet", "goatee", hat_color="#4a5a6a", trim="#b8c4cc"),
    "wenpin": Look("文聘", WEI, "helmet", "short", hat_color="#5f86b0"),
    "gaoshun": Look("高顺", QUN, "helmet", "moustache", hat_color="#3a3540", brows=3.2),
    "lidian": Look("李典", WEI, "scarf", "moustache", hat_color="#3f6f9a"),
    "zhangxiu": Look("张绣", "#b8863a", "helmet", skin=PALE, hat_color="#e9d9a0", trim="#8a4a2a"),
    "caochun": Look("曹纯", WEI, "lion", "short", hat_color="#d9a84a"),
    "caimao": Look("蔡瑁", "#5a7a8a", "helmet", "goatee", hat_color="#7ab0c0"),
    "huangzu": Look("黄祖", "#5a7a8a", "bandana", "bushy", TAN, hair=GREY_HAIR, hat_color="#a85a3a"),
    "liru": Look("李儒", "#4a3a5a", "scholar", "goatee", PALE),
    "xuchu": Look("许褚", "#b87a3a", "topknot", "short", TAN, hat_color="#c8402e", brows=4.2),
    "caoren": Look("曹仁", "#26436f", "helmet", "long", hat_color="#8fa8c0", brows=3.2),
    "pangde": Look("庞德", "#e8eef2", "scarf", "short", hat_color="#dfe6ea", trim="#b8402f", brows=3.2),
    "luxun": Look("陆逊", WU, "scholar", skin=PALE, hat_color="#f2e6d0"),
    "jiaxu": Look("贾诩", "#3a4a5a", "lunjin", "long", PALE, hair=GREY_HAIR, hat_color="#4a4a5a"),
    "simayi": Look("司马懿", "#2a2f4a", "coronet", "long", PALE, hair=GREY_HAIR, hat_color="#8a8aa8", brows=3.6),
    "dongzhuo": Look("董卓", "#5a2a3a", "crown", "bushy", TAN, brows=4.2),
    "yuanshao": Look("袁绍", "#d9a021", "crown", "moustache"),
    "sunquan": Look("孙权", "#b5332a", "crown", "goatee", hair="#6a2f5a", skin=PALE),
}
OTHERS = {
    "bujiu": Look("卜己", "#8a7a62", "helmet", "short"), "chengyuanzhi": Look("程远志", "#c79020", "turban", "bushy", TAN),
    "dengmao": Look("邓茂", "#c79020", "turban", "moustache"), "duangui": Look("段珪", "#6a6a7a", "scholar", skin=PALE),
    "fanchou": Look("樊稠", "#5a3a4a", "helmet", "bushy"), "niufu": Look("牛辅", "#5a3a4a", "helmet", "short", TAN), "qingyao": Look("清瑶", "#4fb096", "buns", lady=True, skin=PALE),
    "shibing": Look("士兵", "#8a5a3a", "helmet", hat_color="#8e98a0"), "zhangjiao": Look("张角", "#d9a021", "turban", "long", hair=GREY_HAIR),
    "zhangliang": Look("张梁", "#c79020", "turban", "short"), "zhangmancheng": Look("张曼成", "#b5801a", "turban", "bushy", TAN),
}


def feathers(p):
    for side in (-1, 1):
        x = lambda v: 50 + side * v
        p.line("M%g,20 C%g,-6 %g,-4 %g,26" % (x(6), x(22), x(44), x(46)), INK, 5.6)
        p.line("M%g,20 C%g,-6 %g,-4 %g,26" % (x(6), x(22), x(44), x(46)), "#e8a040", 3.6)
        for v, y in ((22, 3), (32, 3), (41, 11)):
            p.circle(x(v), y, 1.5, "#7c1f14", "#7c1f14", None)


def shoulders(p, look):
    if look.lady:
        p.shape("M14,100 C16,82 32,78 42,74 L58,74 C68,78 84,82 86,100Z", light(look.robe, 0.2), dark(look.robe, 0.2))
        p.shape("M40,74 L50,96 L60,74 L55,70 L45,70Z", look.skin, dark(look.skin, 0.12))
        p.shape("M36,74 L42,72 L52,97 L46,100Z M64,74 L58,72 L48,97 L54,100Z", light(look.trim, 0.4), look.trim, width=1.4)
        return
    p.shape("M4,100 C6,82 28,78 38,74 L62,74 C72,78 94,82 96,100Z", light(look.robe, 0.12), dark(look.robe, 0.3))
    if look.hat in ("scholar", "crown", "lunjin", "coronet"):
        p.shape("M36,75 L43,72 L56,94 L50,100 L46,100Z M64,75 L57,72 L44,94 L50,100 L54,100Z", light(look.trim, 0.3), look.trim, width=1.4)
        return
    for side in (-1, 1):
        x = lambda v: 50 + side * v
        p.shape("M%g,80 C%g,74 %g,80 %g,100 L%g,100 C%g,92 %g,86 %g,80Z" % (x(22), x(38), x(50), x(50), x(30), x(30), x(26), x(22)),
                light(look.trim, 0.25), dark(look.trim, 0.2))
        p.line("M%g,88 Q%g,84 %g,92" % (x(27), x(38), x(46)), dark(look.trim, 0.4), 1.3)
    p.shape("M36,76 Q50,90 64,76 L60,72 L40,72Z", look.hat_color if look.hat == "scarf" else light(look.robe, 0.35), dark(look.robe, 0.2))
    p.circle(50, 93, 5.6, light(look.trim, 0.5), look.trim)


def beard_of(p, look):
    hair, low = light(look.hair, 0.1), dark(look.hair, 0.2)
    if look.beard in ("long", "guan"):
        end = 98 if look.beard == "guan" else 90
        p.shape("M29,54 C30,74 38,%d 50,%d C62,%d 70,74 71,54 C66,62 60,60 50,60 C40,60 34,62 29,54Z" % (end - 6, end, end - 6), hair, low)
        p.line("M44,66 L46,%d M56,66 L54,%d M50,66 L50,%d" % (end - 12, end - 12, end - 7), light(look.hair, 0.3), 1.1)
    elif look.beard == "bushy":
        p.shape("M27,46 L25,58 L30,60 L29,70 L36,70 L38,78 L44,75 L50,81 L56,75 L62,78 L64,70 L71,70 L70,60 L75,58 L73,46 C68,58 62,58 50,58 C38,58 32,58 27,46Z",
                hair, low)
    elif look.beard == "short":
        p.shape("M29,54 C32,70 42,74 50,74 C58,74 68,70 71,54 C66,62 60,60 50,60 C40,60 34,62 29,54Z", hair, low)
    elif look.beard == "goatee":
        p.shape("M45,66 Q50,64 55,66 Q55,76 50,84 Q45,76 45,66Z", hair, low, width=1.3)


def face(p, look):
    p.shape("M42,62 L58,62 L60,78 Q50,84 40,78Z", dark(look.skin, 0.12), dark(look.skin, 0.25))
    for x in (27, 73):
        p.circle(x, 49, 4.4, look.skin, dark(look.skin, 0.15), ry=6)
    chin = 71 if look.lady else 73
    p.shape("M27,42 C27,22 73,22 73,42 C74,58 64,%d 50,%d C36,%d 26,58 27,42Z" % (chin, chin, chin), light(look.skin, 0.15), dark(look.skin, 0.06))
    beard_of(p, look)
    p.circle(34, 56, 4.4, "#e8705a@45", "#e8705a@30", None, ry=2.6)
    p.circle(66, 56, 4.4, "#e8705a@45", "#e8705a@30", None, ry=2.6)
    for side in (-1, 1):
        x = lambda v: 50 + side * v
        p.circle(x(11), 49, 4.3, "#ffffff", "#ffffff", None, ry=4.2)
        p.circle(x(10.4), 49.2, 3.3, "#3a2a24", "#1a1214", None, ry=4)
        p.circle(x(10.4) + 1.2, 47.6, 1.2, "#ffffff", "#ffffff", None)
        p.line("M%g,%g Q%g,43.6 %g,%g" % (x(5.5), 46.5, x(11), x(16.4), 45.5 if look.lady else 47), INK, 1.9)
        if look.lady:
            p.line("M%g,45.8 L%g,43.6" % (x(16), x(18.6)), INK, 1.5)
            p.line("M%g,39.6 Q%g,37 %g,39.4" % (x(6), x(11), x(16)), look.hair, 1.5)
        else:
            p.line("M%g,42.4 Q%g,37.6 %g,38.4" % (x(5), x(11), x(18)), look.hair if look.hair != WHITE else "#c9c4bc", look.brows)
    p.line("M50,52 L48.6,57 L51,57.4", dark(look.skin, 0.35), 1.3)
    if look.lady:
        p.shape("M46,63 Q50,61 54,63 Q50,67.5 46,63Z", "#d8455a", "#b5304a", None)
        p.shape("M50,31 L52,34.5 L50,38 L48,34.5Z", CINNABAR, CINNABAR, None)
    else:
        p.line("M45,64 Q50,66.4 55,64", "#7c3a2a", 1.7)
    if look.beard in ("moustache", "long", "guan", "short", "goatee"):
        p.shape("M50,59.6 C44,58 40,61 37,66 C43,65 48,63.4 50,61.4 C52,63.4 57,65 63,66 C60,61 56,58 50,59.6Z", look.hair, dark(look.hair, 0.2), None)
    if look.extra == "scar":
        p.line("M60,53 L67,60 M62,58 L65,55", "#8a3a2a", 1.4)


def hair_front(p, look, sides=True):
    p.shape("M25,46 C20,14 80,14 75,46 C72,34 64,30 50,30 C36,30 28,34 25,46Z", light(look.hair, 0.2), look.hair)
    if sides:
        p.shape("M25,40 Q21,56 27,62 Q30,50 30,38Z M75,40 Q79,56 73,62 Q70,50 70,38Z", look.hair, dark(look.hair, 0.2), width=1.3)


def hat(p, look):
    color, trim = look.hat_color, look.trim
    kind = look.hat
    if kind in ("helmet", "lion"):
        p.shape("M24,44 L20,66 L30,70 L31,44Z M76,44 L80,66 L70,70 L69,44Z", color, dark(color, 0.35))
        p.shape("M23,44 C20,14 36,8 50,8 C64,8 80,14 77,44 Q50,28 23,44Z", light(color, 0.35), dark(color, 0.15))
        p.shape("M20,46 Q50,27 80,46 L78,38 Q50,19 22,38Z", light(trim, 0.2), dark(trim, 0.25))
        p.circle(50, 30, 4.4, CINNABAR, "#7c1f14", width=1.4)
        if kind == "lion":
            p.shape("M32,26 L28,10 L40,16Z M68,26 L72,10 L60,16Z", light(color, 0.3), color)
            p.shape("M42,14 L50,4 L58,14 L54,22 L46,22Z", trim, dark(trim, 0.3))
        else:
            p.shape("M47,10 L53,10 L52,3 L48,3Z", trim)
            p.shape("M50,4 C60,-6 74,0 78,12 C68,8 58,8 50,6Z", light(look.robe, 0.15) if look.robe != "#dfe8ee" else "#3f8ad0", CINNABAR if look.robe == WU else look.robe)
        p.line("M33,24 Q37,16 45,14", "#ffffff@60", 2)
    elif kind == "scarf":
        p.shape("M70,24 Q92,34 88,62 Q80,58 80,46 Q74,36 66,32Z", color, dark(color, 0.4))
        p.shape("M24,44 C18,12 36,6 50,6 C64,6 82,12 76,44 C66,32 34,32 24,44Z", light(color, 0.25), dark(color, 0.2))
        p.shape("M24,44 C34,32 66,32 76,44 L77,36 C66,25 34,25 23,36Z", light(trim, 0.2), trim)
        p.circle(50, 30, 4, "#dff5e4", JADE, width=1.3)
    elif kind == "turban":
        p.shape("M22,42 C14,14 34,6 50,6 C66,6 86,14 78,42 C66,30 34,30 22,42Z", "#f6cf5a", "#c08a1f")
        p.line("M24,34 Q50,12 76,34 M30,18 Q50,26 70,18", "#9a6a14", 1.4)
    elif kind == "feathers":
        hair_front(p, look)
        p.shape("M32,28 L36,10 L43,20 L50,4 L57,20 L64,10 L68,28 Q50,20 32,28Z", light(GOLD, 0.35), GOLD_LOW)
        p.circle(50, 20, 4, look.hat_color, dark(look.hat_color, 0.3), width=1.3)
    elif kind == "scholar":
        hair_front(p, look, False)
        p.shape("M30,30 L33,6 Q50,0 67,6 L70,30 Q50,20 30,30Z", light(color, 0.25), dark(color, 0.25))
        p.shape("M27,33 Q50,21 73,33 L72,26 Q50,14 28,26Z", dark(color, 0.2), dark(color, 0.5))
        p.rect(46, 20, 8, 8, 2, "#dff5e4", JADE, width=1.2)
    elif kind == "lunjin":
        hair_front(p, look)
        p.shape("M28,30 L30,8 Q50,-2 70,8 L72,30 Q50,18 28,30Z", light(color, 0.3), dark(color, 0.15))
        p.line("M40,24 L39,5 M50,22 L50,2 M60,24 L61,5", dark(color, 0.35), 1.5)
        p.shape("M27,33 Q50,20 73,33 L73,27 Q50,13 27,27Z", "#f6ecd8", "#cdb98e")
    elif kind == "crown":
        hair_front(p, look)
        p.shape("M35,28 L37,14 L63,14 L65,28 Q50,21 35,28Z", light(color, 0.1), dark(color, 0.4))
        p.shape("M16,14 L22,6 L78,6 L84,14Z", dark(color, 0.3), dark(color, 0.6))
        p.rect(16, 13, 68, 4, 1.5, light(GOLD, 0.2), GOLD_LOW, width=1.2)
        for x in (20, 26, 32, 68, 74, 80):
            for y in (20, 24.5, 29):
                p.circle(x, y, 1.6, "#ffffff", "#e9c46f", width=0.5)
    elif kind == "coronet":
        p.shape("M42,24 C34,10 42,2 50,2 C58,2 66,10 58,24Z", light(look.hair, 0.2), look.hair)
        hair_front(p, look)
        p.shape("M38,25 L41,10 Q50,4 59,10 L62,25 Q50,19 38,25Z", light(color, 0.35), dark(color, 0.15))
        p.line("M31,16 L69,16", INK, 4)
        p.line("M31,16 L69,16", GOLD, 2.2)
        p.circle(50, 15, 3, "#dff5e4", JADE, width=1.1)
    elif kind == "bandana":
        p.shape("M42,26 C32,10 42,2 52,4 C63,4 66,14 58,26Z", light(look.hair, 0.2), look.hair)
        hair_front(p, look)
        p.shape("M72,34 L92,30 L86,37 L92,44 L72,40Z", color, dark(color, 0.3))
        p.shape("M24,42 Q50,24 76,42 L77,34 Q50,17 23,34Z", light(color, 0.2), dark(color, 0.2))
    elif kind == "bald":
        p.line("M32,26 Q40,18 50,18", "#ffffff@55", 2.4)
        p.shape("M25,40 Q22,48 26,54 L29,42Z M75,40 Q78,48 74,54 L71,42Z", look.hair, look.hair, None)
    elif kind == "topknot":
        p.circle(50, 14, 9, light(look.hair, 0.2), look.hair)
        hair_front(p, look)
        p.rect(42, 19, 16, 6, 2, trim, dark(trim, 0.3), width=1.3)
    elif kind == "ponytail":
        hair_front(p, look)
        p.shape("M44,16 Q50,10 56,16 L54,22 L46,22Z", look.hat_color, dark(look.hat_color, 0.3))
    elif kind == "buns":
        for x in (28, 72):
            p.circle(x, 18, 11, light(look.hair, 0.2), look.hair)
            p.line("M%d,25 Q%d,28 %d,25" % (x - 7, x, x + 7), light(look.robe, 0.3), 3)
        hair_front(p, look)
    elif kind == "phoenix":
        p.shape("M34,20 C24,-4 46,-6 50,4 C54,-6 76,-4 66,20Z", light(look.hair, 0.2), look.hair)
        hair_front(p, look)
        p.shape("M40,20 L34,8 L44,12 L50,0 L56,12 L66,8 L60,20 Q50,15 40,20Z", light(GOLD, 0.4), GOLD_LOW, width=1.4)
        p.circle(50, 13, 3, CINNABAR, "#7c1f14", width=1)
        for x in (24, 76):
            p.star(x, 30, 6.5, "#ffd9e4", "#e87a9a", width=1.2, inner=0.6)
            p.line("M%d,37 L%d,50" % (x, x), GOLD, 1.6)


def bust(p, look):
    """A person in 100 units."""
    if look.hat == "feathers":
        feathers(p)
    if look.hat == "ponytail":
        p.shape("M48,18 C60,-8 96,6 90,50 C90,66 84,74 78,78 C82,56 78,34 62,24Z", light(look.hair, 0.15), dark(look.hair, 0.2))
    if look.lady:
        p.shape("M24,40 C14,64 18,84 26,90 L74,90 C82,84 86,64 76,40Z", look.hair, dark(look.hair, 0.25))
    shoulders(p, look)
    face(p, look)
    hat(p, look)
    if look.extra == "fan":
        p.moved(62, 58, 0.5)
        from items import fan
        fan(p, "#dfe8ee", JADE)
        p.done()
    if look.extra == "bells":
        for x in (36, 44, 56, 64):
            p.circle(x, 83, 2.6, "#ffe08a", GOLD_LOW, width=1)


def ground(p, color, d, glow=0.35):
    p.trace(d)
    p.paint(light(color, 0.45), dark(color, 0.35), None)
    p.clip(d)
    p.glow(p.w / 2, p.h * 0.42, p.w * 0.6, "#fff3d0", glow)
    p.done()


def head(look, size, frame, place, *lines):
    """His head in that frame, with those lines around it."""
    p = Pic(size)
    p.c.scale(size / 100, size / 100)
    p.w = p.h = 100
    ground(p, look.robe if look.robe[1:3] not in ("df", "e8", "ee") else "#6f93b5", frame)
    p.clip(frame)
    p.moved(*place)
    bust(p, look)
    p.done()
    p.done()
    for line in lines:
        p.line(frame, *line)
    return p


def square(look, size=80):
    """The head for a cell."""
    return head(look, size, "M8,0 L92,0 Q100,0 100,8 L100,92 Q100,100 92,100 L8,100 Q0,100 0,92 L0,8 Q0,0 8,0Z", (2, 6, 0.96), (INK, 2))


def circle(look, size=80):
    return head(look, size, "M50,4 C75.4,4 96,24.6 96,50 C96,75.4 75.4,96 50,96 C24.6,96 4,75.4 4,50 C4,24.6 24.6,4 50,4Z", (7, 12, 0.86), (INK, 7), (GOLD, 4))


def card(look, w=200, h=270, named=True):
    """A tall picture without a ground."""
    p = Pic(w, h, 1.5)
    p.glow(w / 2, h * 0.45, w * 0.5, "#fff3d0", 0.5)
    s = w / 100 * 0.98
    p.moved(w * 0.01, h - 100 * s + 2, s)
    bust(p, look)
    p.done()
    if not named:
        return p
    p.rect(w - 38, 10, 28, 12 + 24 * len(look.name), 5, CINNABAR, "#7c1f14", GOLD, 1.6)
    for i, word in enumerate(look.name):
        p.text(word, w - 24, 28 + 24 * i, 20, "#fff3df")
    return p


def player(sex, number):
    """One of the heads among which players choose."""
    r = random.Random(sex + str(number))
    robe = ["#c23a2b", "#2f6fb0", "#3c9a4a", "#8e44ad", "#d9a021", "#2f8a8a"][number % 6]
    if sex == "F":
        return Look("", robe, ["buns", "ponytail", "phoenix", "feathers"][number % 4], lady=True, skin=r.choice([PALE, SKIN]),
                    hair=r.choice([BLACK, "#5a2a20", "#a8682c", "#4a3a5a"]), hat_color=r.choice([CINNABAR, JADE, "#e87a9a"]))
    return Look("", robe, ["topknot", "helmet", "coronet", "bandana", "scholar", "scarf", "lion", "crown"][number % 8],
                ["", "moustache", "", "short", "goatee", "long", "", "bushy"][(number * 3) % 8], r.choice([PALE, SKIN, TAN]),
                r.choice([BLACK, BLACK, "#5a3a2a", GREY_HAIR]), hat_color=r.choice(["#dfe6ea", "#d9a84a", "#5f86b0", "#a8703f", robe]))
