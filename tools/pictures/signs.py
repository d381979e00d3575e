"""Frames of quality, seals of countries, resources, skills and the other signs of the screens."""
from items import *


def corners(p, x, y, w, h, s, color, all_=True):
    for cx, cy, dx, dy in ((x, y, 1, 1), (x + w, y, -1, 1), (x, y + h, 1, -1), (x + w, y + h, -1, -1))[:4 if all_ else 3]:
        p.line("M%g,%g L%g,%g L%g,%g" % (cx + dx * s, cy, cx, cy, cx, cy + dy * s), color, s * 0.28)


def cell(size, quality):
    """The frame around an item: the finer the quality, the richer its corners."""
    p = Pic(size)
    color = QUALITY.get(quality, "#8a8278")
    metal = light(color, 0.35) if quality < 7 else "#ffe27a"
    r, e = size * 0.1, size * 0.055
    p.rect(1.5, 1.5, size - 3, size - 3, r, light(color, 0.2), dark(color, 0.35), INK, 2.4)
    p.rect(e + 1.5, e + 1.5, size - 2 * e - 3, size - 2 * e - 3, r * 0.7, dark(color, 0.45), mix(dark(color, 0.7), "#000000", 0.15), dark(color, 0.7), 1.2)
    p.glow(size / 2, size * 0.3, size * 0.42, light(color, 0.5), 0.5 if quality else 0.15)
    p.rect(3, 3, size - 6, size - 6, r * 0.85, None, None, metal + "@80", 1.2)
    if quality >= 3:
        corners(p, size * 0.1, size * 0.1, size * 0.8, size * 0.8, size * 0.13, metal, False)  # the count stands in the lower right one
    if quality >= 4:
        for x, y in ((size / 2, 3.4), (size / 2, size - 3.4)):
            p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - size * 0.09, y, x, y - 3.2, x + size * 0.09, y, x, y + 3.2), light(metal, 0.5), metal, INK, 1)
    if quality >= 5:
        for x, y in ((4.5, 4.5), (size - 4.5, 4.5), (4.5, size - 4.5), (size - 4.5, size - 4.5)):
            p.circle(x, y, 3.6, "#fff3c8", GOLD_LOW, INK, 1)
    if quality >= 6:
        for x, y in ((3.4, size / 2), (size - 3.4, size / 2)):
            p.circle(x, y, 3, "#fff3c8", "#e0552f" if quality == 6 else "#e0a020", INK, 1)
    return p


def card_ground(w, h, quality, open_=False):
    p = Pic(w, h, 1.5)
    color = QUALITY.get(quality, "#8a8278")
    r = min(w, h) * 0.06
    p.rect(2, 2, w - 4, h - 4, r, light(GOLD, 0.1) if quality > 4 else "#b9b2a6", GOLD_LOW if quality > 4 else "#6b6258", INK, 2.6)
    if open_:
        p.c.set_operator(cairo.OPERATOR_CLEAR)
        p.rect(9, 9, w - 18, h - 18, r * 0.6, "#000000", "#000000", None)
        p.c.set_operator(cairo.OPERATOR_OVER)
    else:
        p.rect(8, 8, w - 16, h - 16, r * 0.7, light(color, 0.25), dark(color, 0.55), dark(color, 0.6), 1.6)
        if h > 60:
            p.glow(w / 2, h * 0.4, w * 0.48, "#fff3d0", 0.45)
    p.rect(8, 8, w - 16, h - 16, r * 0.7, None, None, light(color, 0.3), 2)
    if min(w, h) > 60:
        corners(p, 13, 13, w - 26, h - 26, min(w, h) * 0.1, light(color, 0.55))
    return p


def plate(w, h, color, words="", size=None):
    """A small plaque with words."""
    p = Pic(w, h)
    p.shape("M%g,2 L%g,2 L%g,%g L%g,%g L%g,%g L2,%gZ" % (h * 0.3, w - h * 0.3, w - 2, h / 2, w - h * 0.3, h - 2, h * 0.3, h - 2, h / 2),
            light(color, 0.1), dark(color, 0.4))
    p.shape("M%g,5 L%g,5 L%g,%g L%g,%g L%g,%g L6,%gZ" % (h * 0.34, w - h * 0.34, w - 6, h / 2, w - h * 0.34, h - 5, h * 0.34, h - 5, h / 2),
            None, None, GOLD, 1.2)
    if words:
        p.text(words, w / 2, h / 2, size or h * 0.58, "#fff3df", dark(color, 0.6))
    return p


def country(word, size, shape="seal"):
    name, color = COUNTRY[word]
    p = Pic(size)
    s = size / 80
    p.c.scale(s, s)
    if shape == "flag":
        p.rect(10, 2, 5, 76, 2, light(GOLD, 0.2), GOLD_LOW)
        p.shape("M15,8 C34,2 48,18 74,8 L68,32 L74,56 C48,66 34,50 15,56Z", light(color, 0.15), dark(color, 0.3))
        p.text(name, 42, 32, 34, "#fff3df", dark(color, 0.6), 3)
        return p
    if shape == "shield":
        p.shape("M40,2 L74,14 C74,46 62,66 40,78 C18,66 6,46 6,14Z", light(GOLD, 0.25), GOLD_LOW)
        p.shape("M40,9 L67,19 C66,45 57,61 40,71 C23,61 14,45 13,19Z", light(color, 0.15), dark(color, 0.35), dark(color, 0.6))
        p.text(name, 40, 38, 38, "#fff3df", dark(color, 0.6), 3)
        return p
    p.circle(40, 40, 37, light(GOLD, 0.25), GOLD_LOW)
    p.circle(40, 40, 31, light(color, 0.15), dark(color, 0.35), dark(color, 0.6))
    p.text(name, 40, 40, 40, "#fff3df", dark(color, 0.6), 3)
    return p


def word(words, size, color, edge=None, tilt=0, gap=0.0):
    """Words alone, in brush strokes."""
    p = Pic(len(words) * size * (1 + gap) + size * 0.4, size * 1.4)
    p.turned(tilt, p.w / 2, p.h / 2)
    p.text(words, p.w / 2, p.h / 2, size, color, edge or dark(color, 0.75), size * 0.14)
    p.done()
    return p


def rice(p):
    for y, row in ((17, (33, 46)), (26, (22, 34, 47, 58)), (36, (12, 24, 36, 48, 59, 68))):  # grains up over the rim
        for x in row:
            p.circle(x, y, 8, "#fff3c0", "#e8b84a", INK, 2.4, ry=7)
    p.shape("M4,40 L76,40 C75,58 64,68 52,70 L52,76 L28,76 L28,70 C16,68 5,58 4,40Z", "#6fa8c8", "#2a5f86")
    p.line("M12,49 L68,49", "#ffffff@80", 3)


def energy(p):
    p.glow(40, 40, 38, "#ffe27a", 0.7)
    p.shape("M46,2 L16,44 L36,44 L30,78 L64,32 L43,32Z", "#fff0a8", "#e88a1f")


RESOURCES = {
    "comm_resource_tongqian_i": lambda p: coin(p, 40, 40, 34), "comm_resource_mucai_i": lambda p: logs(p, 2),
    "comm_resource_yuanbao_i": ingot, "comm_yuanbao": ingot, "comm_resource_yinbi": lambda p: ingot(p, metal=("#e6edf2", "#8796a3")),
    "yinbi": lambda p: ingot(p, metal=("#e6edf2", "#8796a3")), "comm_resource_wuhun": soul,
    "comm_resource_gold": lambda p: [p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x, y, x + 26, y, x + 34, y + 18, x - 8, y + 18), "#ffe27a", "#c8861a")
                                     for x, y in ((12, 50), (44, 50), (28, 30))],
    "comm_resource_food": rice, "comm_resource_tili": energy, "comm_tili": energy, "comm_resource_liangshi": rice,
    "comm_resource_jinglianstone": lambda p: crystal(p, "#4fb096"), "comm_resource_zijinstone": lambda p: crystal(p, "#a04ae0"),
    "comm_resource_lanjingstone": lambda p: crystal(p, "#2f8fe0"), "comm_resource_changeHome": lambda p: token(p, "#2f6fb0", "迁"),
    "comm_resource_gethero": lambda p: token(p, "#c8321f", "招"), "goldmine": lambda p: mine(p), "comm_coin_bkg": lambda p: coin(p, 40, 40, 34),
}


def mine(p):
    p.shape("M4,72 L22,26 L36,38 L50,12 L76,72Z", "#a89078", "#4b3a2c")
    p.shape("M28,72 L28,56 Q40,42 52,56 L52,72Z", "#241b17", "#120d0b")
    for x, y in ((24, 44), (52, 30), (60, 54), (16, 62), (46, 38)):
        p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - 5, y, x, y - 6, x + 6, y, x, y + 5), "#fff0a8", "#e0a020", width=1.2)


def thing(size, f, *args):
    """One of the drawings of 80 units, at another size."""
    p = Pic(size)
    p.c.scale(size / 80, size / 80)
    f(p, *args)
    return p


def rank_medal(metal, word):
    """For the first three of a ranking."""
    p = Pic(64)
    p.c.scale(0.8, 0.8)
    for x, dx in ((28, -12), (52, 12)):
        p.shape("M%g,44 L%g,44 L%g,76 L%g,68 L%g,76Z" % (x - 11, x + 11, x + 11 + dx, x + dx, x - 11 + dx), CINNABAR, "#7c1f14")
    p.star(40, 36, 35, light(metal, 0.45), dark(metal, 0.35), points=12, inner=0.9)
    p.circle(40, 36, 26, light(metal, 0.15), dark(metal, 0.25), dark(metal, 0.55), 1.6)
    p.text(word, 40, 36, 36, "#fffaf0", dark(metal, 0.75), 5)
    return p


def slot(kind):
    """The faint sign of an empty slot."""
    p = Pic(72)
    p.c.push_group()
    p.c.scale(0.9, 0.9)
    body, trim = "#a89878", "#8a7a5c"
    {"toukui": helmet, "xiongjia": armour, "wuqi": sword, "xiezi": boots}.get(
        kind, lambda q, b, t: {"shipin": lambda: pendant(q, b, t, "佩"), "shuji": lambda: book(q, b, "书"), "baoshi": lambda: gem(q, b, t),
                               "huizhang": lambda: medal(q, b, "章")}[kind]())(p, body, trim)
    p.c.pop_group_to_source()
    p.c.paint_with_alpha(0.55)
    return p


def star(lit):
    """0 gold, 1 silver for the first five, 2 red for the highest ones."""
    p = Pic(30)
    top, low = {0: ("#fff0a8", "#f0a01f"), 1: ("#ffffff", "#93a9c9"), 2: ("#ffb0a0", "#d8301f")}[lit]
    p.star(15, 16, 14, top, low, INK, 1.8, inner=0.5)
    p.line("M10,13 L14,12", "#ffffff@90", 1.6)
    return p


SCHOOLS = {"cavalry": "#c8401f", "foot": "#c08a1f", "bow": "#2f8a4a", "plan": "#3f6fc0", "war": "#7a46c8", "plain": "#6b7a86"}


def skill(name, color):
    """A skill as its strongest character on a disc of rays."""
    p = Pic(72)
    p.rect(1.5, 1.5, 69, 69, 9, light(GOLD, 0.15), GOLD_LOW, INK, 2)
    p.clip("M6,6 L66,6 L66,66 L6,66Z")
    p.rect(5, 5, 62, 62, 6, light(color, 0.3), dark(color, 0.55), None)
    for i in range(9):
        p.turned(i * 40 + len(name) * 7, 36, 36)
        p.shape("M36,36 L30,-14 L42,-14Z", "#ffffff@16", "#ffffff@16", None)
        p.done()
    p.glow(36, 34, 26, "#fff3d0", 0.5)
    p.done()
    p.rect(5.5, 5.5, 61, 61, 6, None, None, dark(color, 0.65), 1.4)
    p.text(name, 36, 36, 43, "#fffaf0", dark(color, 0.75), 5)
    return p


SKILL_WORDS = {"乘胜追击": "追", "风卷残云": "风", "夜幕奇袭": "袭", "龙行虎步": "龙", "勇冠三军": "勇", "越战越勇": "战", "武神英魂": "魂", "横扫千军": "扫",
               "石破惊天": "破", "普通攻击": "攻", "破釜沉舟": "舟", "同仇敌忾": "仇", "血战": "血", "重击": "击", "无双": "双", "穿云强弩": "弩", "箭雨纷飞": "箭",
               "驱散射击": "驱", "一石二鸟": "鸟", "弱点洞悉": "洞", "火烧连营": "火", "九天落雷": "雷", "回春": "春", "圣手": "医", "整军待发": "整", "致命巫毒": "毒",
               "攻统": "攻", "防统": "防", "体统": "体", "谋统": "谋", "巧战": "巧", "坚守": "守", "灵巧": "灵", "刚烈": "刚", "重整": "整", "沉默": "默", "浴血": "浴",
               "混乱": "乱", "致盲": "盲", "破甲": "甲", "方天画戟": "戟", "丈八蛇矛": "矛", "万石弓": "弓", "白羽扇": "扇", "振奋": "振", "死战": "死", "强攻": "强",
               "奇袭": "奇", "鼓舞": "鼓", "招魂": "招"}


def guild_flag(number):
    color, other, sign = [("#c23a2b", GOLD, "虎"), ("#2f6fb0", "#e6edf2", "龙"), ("#3c9a4a", GOLD, "凤"), ("#5a3f9a", "#f2b705", "麟")][number - 1]
    p = Pic(80, 100)
    p.rect(6, 2, 68, 6, 3, light(GOLD, 0.2), GOLD_LOW)
    p.shape("M12,8 L68,8 L68,84 L40,97 L12,84Z", light(color, 0.15), dark(color, 0.35))
    p.shape("M17,12 L63,12 L63,80 L40,91 L17,80Z", None, None, other, 2)
    p.circle(40, 46, 20, light(other, 0.2), dark(other, 0.2))
    p.text(sign, 40, 46, 27, dark(color, 0.2))
    return p


def soldier(kind, level=1):
    """The sign of an army: its weapon on its colour."""
    color = {"qibing": "#c8401f", "bubing": "#c08a1f", "gongbing": "#2f8a4a", "moushi": "#3f6fc0"}[kind]
    p = Pic(64)
    p.c.scale(0.8, 0.8)
    p.shape("M40,2 L74,14 C74,46 62,66 40,78 C18,66 6,46 6,14Z", light(GOLD if level > 1 else "#c9d2da", 0.25), GOLD_LOW if level > 1 else "#6a7580")
    p.shape("M40,8 L68,19 C67,45 57,61 40,72 C23,61 13,45 12,19Z", light(color, 0.2), dark(color, 0.35), dark(color, 0.6))
    p.moved(15, 12, 0.62)
    if kind == "qibing":
        p.shape("M14,78 C14,52 24,34 40,26 L38,10 L48,20 C62,24 72,38 76,50 L68,60 L54,52 C50,60 58,68 60,78Z", "#f6ecd8", "#c9b48c")
        p.shape("M40,26 L38,10 L48,20 C34,26 22,40 20,66 C10,44 22,28 40,26Z", dark(color, 0.2), dark(color, 0.5))
        p.circle(56, 36, 3, INK, INK, None)
    elif kind == "bubing":
        p.turned(-40); sword(p, "#dfe7ee", GOLD); p.done()
        p.turned(40); sword(p, "#dfe7ee", GOLD); p.done()
    elif kind == "gongbing":
        bow(p, "#e8c88a", "#7c1f14")
    else:
        fan(p, "#dfe8f2", GOLD)
    p.done()
    for i in range(level):
        p.star(40 + (i - (level - 1) / 2) * 15, 69, 8, "#fff0a8", "#f0a01f", width=1.4)
    return p


def tile(w, h, color, words, size=None):
    """A plain sign for what has no drawing of its own."""
    p = Pic(w, h)
    r = min(w, h) * 0.12
    p.rect(1.2, 1.2, w - 2.4, h - 2.4, r, light(color, 0.2), dark(color, 0.3))
    p.rect(4, 4, w - 8, h - 8, r * 0.7, None, None, "#fff3df@60", 1.2)
    n = max(len(words), 1)
    p.text(words, w / 2, h / 2, size or min(h * 0.56, (w - 10) / n * 0.95), "#fff3df", dark(color, 0.6))
    return p
