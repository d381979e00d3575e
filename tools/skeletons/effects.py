#!/usr/bin/env python3
"""Writes the effects of screens, maps and battles. Run from the repo's root."""
import math

from draw import INK, clear, curve, dark, light, mix, oval
from light import Effect

GOLD, FIRE, ICE, LEAF, RED, VIOLET, JADE = "#ffc23a", "#ff7a1e", "#7fd4ff", "#7fe06a", "#ff4a3a", "#b06aff", "#5fe0b0"
STEEL, WOOD = "#aeb6bd", "#7a4526"


# Things that several effects show
def ingot(fx, bone, size=1, x=0, y=0, color="#ffc23a"):
    hull = [(-20, 6), (-12, -8), (12, -8), (20, 6), (12, 3), (0, 1), (-12, 3)]
    fx.shape(bone, curve([(x + a * size, y + b * size) for a, b in hull]), light(color, 0.4), dark(color, 0.3), INK, 1.6)
    fx.shape(bone, oval(x, y + 5 * size, 9 * size, 6 * size, 12), light(color, 0.7), color, INK, 1.4)


def coin(fx, bone, size=9, color="#ffc23a"):
    fx.shape(bone, oval(0, 0, size, size, 12), light(color, 0.5), dark(color, 0.2), INK, 1.4)
    fx.shape(bone, [(-size * 0.3, -size * 0.3), (size * 0.3, -size * 0.3), (size * 0.3, size * 0.3), (-size * 0.3, size * 0.3)], dark(color, 0.6), dark(color, 0.4), None)


def sword(fx, bone, length=70):
    fx.shape(bone, [(-5, 0), (5, 0), (5.5, length * 0.8), (0, length), (-5.5, length * 0.8)], "#ffffff", STEEL, INK, 1.6)
    fx.shape(bone, [(-14, -4), (14, -4), (11, 2), (-11, 2)], light(GOLD), dark(GOLD), INK, 1.6)
    fx.shape(bone, [(-3, -20), (3, -20), (3, -4), (-3, -4)], "#8a3a2a", "#4a2016", INK, 1.4)


def shield(fx, bone, size, color):
    face = [(-0.8, 0.75), (0, 1), (0.8, 0.75), (0.78, -0.2), (0, -1), (-0.78, -0.2)]
    fx.shape(bone, curve([(a * size, b * size) for a, b in face]), light(color, 0.5), dark(color, 0.25), INK, 2)
    fx.line(bone, curve([(a * size * 0.74, b * size * 0.74) for a, b in face] + [(-0.8 * 0.74 * size, 0.75 * 0.74 * size)], closed=False), light(color, 0.8), 2)


def chest(fx, bone, opened):
    fx.shape(bone, [(-34, -22), (34, -22), (38, 10), (-38, 10)], light(WOOD, 0.2), dark(WOOD, 0.3), INK, 2.2)
    lid = [(-38, 10), (38, 10), (34, 28), (0, 36), (-34, 28)]
    if opened:
        lid = [(-38, 14), (38, 14), (32, 44), (0, 50), (-32, 44)]
        fx.shape(bone, [(-38, 10), (38, 10), (38, 16), (-38, 16)], "#3a1c10", "#1c0e0a", None)
        for x in (-20, 0, 20):
            ingot(fx, bone, 0.7, x, 12)
    fx.shape(bone, curve(lid) if not opened else lid, light(WOOD, 0.35), dark(WOOD, 0.1), INK, 2.2)
    for x in (-26, 26):
        fx.shape(bone, [(x - 4, -22), (x + 4, -22), (x + 4, 10), (x - 4, 10)], light(GOLD), dark(GOLD), INK, 1)
    fx.shape(bone, [(-7, -6), (7, -6), (7, 12), (-7, 12)], light(GOLD, 0.4), dark(GOLD), INK, 1.4)


def flag(fx, bone, color):
    fx.shape(bone, [(-2, -40), (2, -40), (2, 52), (-2, 52)], light(WOOD), dark(WOOD), INK, 1.2)
    fx.shape(bone, curve([(2, 50), (26, 46), (52, 50), (46, 32), (52, 14), (26, 10), (2, 14)]), light(color, 0.2), dark(color, 0.3), INK, 1.8)


def smoke(fx, count, radius, color, start=0, stop=1, x=0, y=0, rise=30):
    for i in range(count):
        a, r = 2 * math.pi * i / count, radius * fx.random.uniform(0.6, 1)
        bone = fx.thing((x, y), x=[(start, 0), (stop, r * math.cos(a))], y=[(start, 0), (stop, r * 0.4 * math.sin(a) + rise)], alpha=[(start, 0), (start + 0.05, 0.9), (stop, 0)],
                        sx=[(start, 0.4), (stop, 1.3)], sy=[(start, 0.4), (stop, 1.3)])
        fx.shape(bone, oval(0, 0, 22, 18, 10), clear(light(color), 0.8), clear(dark(color), 0.7), None)


def explosion(fx, radius):
    """A ball of fire that tears apart, with smoke and sparks."""
    smoke(fx, 8, radius * 0.9, "#5a4a42", 0.15, 1, rise=radius * 0.4)
    for late, size, color in ((0, 1, "#e8481e"), (0.05, 0.78, FIRE), (0.1, 0.52, "#ffd24a"), (0.12, 0.3, "#fff6d0")):
        grow = [(late, 0.2), (late + 0.25, 1), (0.9, 1.15)]
        bone = fx.thing(turned=late * 300, sx=grow, sy=grow, alpha=[(late, 0), (late + 0.03, 0.95), (0.45, 0.85), (0.8, 0)])
        reach = [radius * size * (fx.random.uniform(0.85, 1.1) if k % 2 == 0 else 0.62) for k in range(18)]
        fx.shape(bone, [(r * math.cos(k * math.pi / 9), r * math.sin(k * math.pi / 9)) for k, r in enumerate(reach)], light(color, 0.2), color, None)
    fx.flash(radius * 1.4, FIRE, stop=0.7)
    fx.sparks(14, radius * 1.4, "#ffd890", size=8, fall=radius * 0.4)


# Screens
def framed(name, animation, width, height, color=GOLD, seconds=1.6, size=15):
    fx = Effect(name).begin(animation, seconds)
    fx.runner(width, height, color, size=size)
    fx.end()


def shining(name, animation, radius, color=GOLD, rays=12, sparks=8, seconds=3):
    """Rays and rising lights behind something precious."""
    fx = Effect(name).begin(animation, seconds)
    fx.turning(rays, radius, color)
    fx.rising(sparks, radius * 1.2, radius * 1.1, light(color, 0.5), 6, y=-radius * 0.4)
    fx.end()


def burning(name, animation, width, rows=9, round=True, color=FIRE, y=0):
    """Flames round a button, or in a row at that height."""
    fx = Effect(name).begin(animation, 0.9)
    glow = fx.thing(alpha=[(0, 0.6), (0.5, 1), (1, 0.6)])
    fx.disc(glow, width * 0.75, color, 0.6, 1 if round else 0.4, y=y)
    places = []
    for i in range(rows):
        share = i / (rows - 1)
        a = math.pi * (1.1 + 0.8 * share) if round else 0
        x = width / 2 * math.cos(a) if round else width * (share - 0.5)
        places.append((x, width / 2 * math.sin(a) * 0.95 if round else y, width * (0.3 if round else 0.22)))
    fx.fire(places, width * (0.55 if round else 0.3), color)
    fx.rising(6, width, width * 0.8, "#ffd890", 4, y=-width * 0.3 if round else y)
    fx.end()


def alarm(name, color, sign):
    """A round button that calls: rings run out and its sign beats."""
    fx = Effect(name).begin("animation", 1.4)
    for phase in (0, 0.5):
        fx.wave(58, color, phase=phase, stop=0.95)
    beat = fx.thing(sx=[(0, 1), (0.12, 1.18), (0.3, 1), (1, 1)], sy=[(0, 1), (0.12, 1.18), (0.3, 1), (1, 1)])
    fx.disc(beat, 46, color, 0.6)
    if sign == "swords":
        for turn in (-42, 42):
            sword(fx, fx.thing((0, 0), turn, parent=beat, y=[(0, -24)]), 58)
    elif sign == "flag":
        flag(fx, fx.thing((-16, -2), parent=beat, sx=[(0, 0.6)], sy=[(0, 0.6)]), color)
    else:
        ingot(fx, beat, 1.2)
    fx.end()


def screens():
    framed("UI_huanraoguang", "fire", 86, 86, size=8)
    framed("neizheng_VIPdianjishiyong", "play01", 96, 96, size=8)
    framed("UI_ChongJiNaHaoLi", "fire", 140, 52, size=8)
    framed("UI_ChengZhangJiJin", "fire", 140, 52, RED, size=8)
    framed("UI_ZhanYiMuBiao", "fire", 210, 64)
    framed("UI_ZhanYiXuanZe", "fire", 180, 112, seconds=2.4)
    shining("UI_ZhanYiBaoXiang", "fire", 100)
    shining("UI_ZhanYiJiangLi", "animation", 70)
    shining("UI_PVERisk", "fire", 80, FIRE)
    shining("lingqushenbing", "lingqushenbing", 60, ICE)
    shining("shouchong", "shouchong", 56)
    shining("Wujiang_Shengxingchenggong", "animation", 190, GOLD, 16, 14, 5)
    burning("UI_tiaozhan", "fire", 140, 9, False, y=14)  # behind a broad button
    burning("UI_KaiZhan", "animation", 170, 11, False, y=14)
    burning("DaDiTuXuanZhong", "huoyan", 130, 8, False)
    alarm("UI_JinRiGuoZhan", RED, "flag")
    alarm("UI_ZhanChangShiKuang", FIRE, "swords")
    alarm("UI_HLG", VIOLET, "swords")
    alarm("UI_JinKuangJingBao", GOLD, "ingot")

    fx = Effect("UI_XinShouYinDao").begin("animation", 1)  # a hand whose finger taps the middle
    fx.wave(46, GOLD, start=0.3, stop=0.9, width=6)
    hand = fx.thing((6, -8), -28, x=[(0, 14), (0.3, 0), (0.45, 0), (1, 14)], y=[(0, -18), (0.3, 0), (0.45, 0), (1, -18)])
    skin, cuff = "#f3c9a0", "#c8382a"
    fx.shape(hand, [(-16, -92), (20, -92), (22, -64), (-18, -64)], light(cuff), dark(cuff), INK, 2.2)
    fx.line(hand, [(-18, -66), (22, -66)], GOLD, 5)
    fx.shape(hand, curve([(-5, 0), (5, 0), (8, -24), (16, -26), (24, -34), (25, -52), (20, -66), (-15, -66), (-26, -46), (-24, -36), (-14, -42), (-7, -36), (-7, -14)]), light(skin, 0.4), dark(skin, 0.1), INK, 2.2)
    for x in (8, 16):
        fx.line(hand, curve([(x, -27), (x + 1, -36), (x - 1, -44)], closed=False), clear(INK, 0.7), 1.6)
    fx.end()

    fx = Effect("UI_RenWuLiuGuang").begin("fire", 1.6)  # light along a lower edge
    for i in range(9):
        bone = fx.thing(phase=i * 0.015, x=[(0, -130), (0.7, 130), (1, 130)], alpha=[(0, 0), (0.1, 1), (0.6, 1), (0.7, 0), (1, 0)])
        fx.disc(bone, 16 - i, GOLD, 0.9 - i * 0.09, 0.5, corners=8)
    fx.line(fx.thing(alpha=[(0, 0.5), (0.5, 1), (1, 0.5)]), [(-130, 0), (130, 0)], clear(GOLD, 0.7), 2)
    fx.end()

    fx = Effect("UI_RenWuSaoGuang").begin("animation", 1.8)  # a gleam over a tab
    gleam = fx.thing(x=[(0, -80), (0.5, 80), (1, 80)], alpha=[(0, 0), (0.1, 1), (0.4, 1), (0.5, 0), (1, 0)])
    fx.glow(gleam, (0, 0), [(-6, -24), (14, 24), (24, 24), (4, -24)], clear("#fff6d0", 0.9), clear("#fff6d0", 0.2))
    fx.line(fx.thing(alpha=[(0, 0.4), (0.5, 1), (1, 0.4)]), [(-76, -24), (76, -24), (76, 24), (-76, 24), (-76, -24)], clear(GOLD, 0.8), 2)
    fx.end()

    fx = Effect("Wujiang_Wujiangliuguang").begin("animation", 2)  # round the chosen hero's card, from the middle of its left edge
    fx.runner(92, 122, GOLD, size=9, middle=46)
    fx.end()

    fx = Effect("UI_ZhanLiTiSheng").begin("animation", 1, False)  # the fight power has risen
    fx.flash(150, GOLD, stop=0.7, flat=0.35)
    fx.wave(240, GOLD, stop=0.7, width=6, flat=0.28)
    fx.sparks(16, 190, "#ffe08a", size=7, flat=0.4)
    fx.end()

    fx = Effect("dianjipingmu").begin("dianjipingmu", 0.75, False)  # a finger on the screen
    fx.wave(42, "#ffe7a8", stop=0.9, width=4)
    fx.flash(20, GOLD, stop=0.5)
    fx.sparks(6, 40, "#fff0c0", size=4)
    fx.end()

    fx = Effect("xinShou_JinDuTiao").begin("fire", 0.8)  # the head of a filling bar
    core = fx.thing(sx=[(0, 1), (0.5, 1.2), (1, 1)], sy=[(0, 1), (0.5, 1.2), (1, 1)])
    fx.disc(core, 24, GOLD)
    fx.star(core, 20, "#fff0c0")
    for i in range(6):
        bone = fx.thing(phase=i / 6, x=[(0, 0), (1, -46)], y=[(0, 0), (1, fx.random.uniform(-12, 16))], alpha=[(0, 1), (1, 0)])
        fx.star(bone, 6, FIRE)
    fx.end()

    for name, size in (("zhuCheng_HuoBilan", 16), ("Wujiang_Wujiangpeiyangxingtu", 20)):  # a gleam on a counter, a lit star
        fx = Effect(name).begin("fire" if size == 16 else "bigstar", 2.4)
        if size == 20:
            fx.disc(fx.thing(alpha=[(0, 0.6), (0.5, 1), (1, 0.6)]), 22, GOLD)
        for i, (x, y) in enumerate(((6, 7), (-8, -4)) if size == 16 else ((0, 0),)):
            bone = fx.thing((x, y), phase=i * 0.4, turn=[(0, 0), (0.4, 90), (1, 90)], sx=[(0, 0.1), (0.2, 1), (0.4, 0.1), (1, 0.1)] if size == 16 else [(0, 0.8), (0.5, 1.1), (1, 0.8)],
                            sy=[(0, 0.1), (0.2, 1), (0.4, 0.1), (1, 0.1)] if size == 16 else [(0, 0.8), (0.5, 1.1), (1, 0.8)], alpha=[(0, 0), (0.1, 1), (0.3, 1), (0.4, 0), (1, 0)] if size == 16 else [(0, 1), (1, 1)])
            fx.star(bone, size, "#fff0c0")
        fx.end()

    for name, animation, size in (("zhuCheng_ChengChiShenJi", "fire", 30), ("zhuCheng_ZhuChenJiZhuShenJi", "fire1", 24), ("heroSoldierDuang", "fire", 20)):
        fx = Effect(name).begin(animation, 1.5)  # it can be raised
        fx.disc(fx.thing(alpha=[(0, 0.5), (0.5, 0.9), (1, 0.5)]), size * 1.8, LEAF)
        for i in range(3):
            bone = fx.thing((0, size), 180, phase=i / 3, y=[(0, -size * 1.6), (1, size * 1.2)], alpha=[(0, 0), (0.25, 1), (0.7, 1), (1, 0)])
            fx.arrowhead(bone, size * 0.9, "#5fc84a")
        fx.end()

    fx = Effect("PingMuTeXiao").begin("pingmutexiao", 2, False)  # over the whole screen
    fx.flash(300, GOLD, stop=0.8, alpha=0.5)
    rays = fx.thing(turn=[(0, 0), (1, 40)], alpha=[(0, 0), (0.15, 1), (0.7, 0.8), (1, 0)], sx=[(0, 0.3), (0.3, 1), (1, 1.1)], sy=[(0, 0.3), (0.3, 1), (1, 1.1)])
    fx.rays(rays, 18, 60, 640, GOLD, 0.7)
    for start in (0, 0.15, 0.3):
        fx.wave(430, "#ffe7a8", start=start, stop=start + 0.6, width=9)
    fx.sparks(26, 460, "#ffe08a", size=11, fall=90)
    fx.end()

    fx = Effect("ShenMiShangDian").begin("tiaozhuang", 1.6)  # the full bar of luck, and its heart
    fx.runner(300, 26, "#ff6a8a")
    fx.begin("xinxing", 1)
    heart = [(0, -20), (20, 4), (18, 18), (8, 20), (0, 11), (-8, 20), (-18, 18), (-20, 4)]
    beat = [(0, 1), (0.12, 1.2), (0.24, 1), (0.36, 1.12), (0.5, 1), (1, 1)]
    bone = fx.thing(sx=beat, sy=beat)
    fx.disc(bone, 46, "#ff6a8a")
    fx.shape(bone, curve(heart), "#ff9ab0", "#d82a4a", INK, 2)
    fx.rising(5, 50, 50, "#ffc0d0", 5)
    fx.end()

    fx = Effect("UI_ZhanYiJianTou").begin("arrow", 0.9)  # here it goes on
    bone = fx.thing(y=[(0, 0), (0.5, 14), (1, 0)])
    fx.disc(bone, 34, GOLD, 0.7, y=24)
    fx.arrowhead(bone, 30, "#f0a020")
    fx.end()

    fx = Effect("JianTouTeXiao").begin("JianTouTeXiao", 0.8, False)
    bone = fx.thing((0, 16), 180, y=[(0, -14), (0.4, 8), (1, 16)], alpha=[(0, 0), (0.2, 1), (0.7, 1), (1, 0)])
    fx.arrowhead(bone, 20, "#5fc84a")
    fx.sparks(5, 26, LEAF, start=0.3, size=4)
    fx.end()

    fx = Effect("UI_ShenBingBaGua")  # the eight trigrams round the middle, from the top clockwise; lines from the outside in
    signs = {"qian": "111", "xun": "110", "kan": "010", "gen": "100", "kun": "000", "zhen": "001", "li": "101", "dui": "011"}
    for i, (name, lines) in enumerate(signs.items()):
        fx.begin(name, 1, False)
        a = math.radians(90 - 45 * i)
        bone = fx.thing((150 * math.cos(a), 150 * math.sin(a)), 45 * i, alpha=[(0, 0), (0.15, 1), (0.7, 1), (1, 0)], sx=[(0, 2), (0.2, 1), (1, 1)], sy=[(0, 2), (0.2, 1), (1, 1)])
        fx.disc(bone, 48, GOLD)
        for row, whole in enumerate(lines):
            for left, right in ([(-22, 22)] if whole == "1" else [(-22, -4), (4, 22)]):
                fx.shape(bone, [(left, 10 - row * 12), (right, 10 - row * 12), (right, 17 - row * 12), (left, 17 - row * 12)], "#fff0c0", GOLD, "#7a4a10", 1.4)
    fx.begin("guang", 1.2, False)
    fx.flash(190, GOLD, stop=0.8)
    fx.wave(210, GOLD, stop=0.9, width=8)
    fx.sparks(16, 200, "#ffe08a", size=8)
    fx.end()

    fx = Effect("hanhualihua")  # fireworks over an announcement
    for name, reach, colors in (("lihua", 120, ("#ff6a5a", GOLD, "#7fd4ff")), ("yanhua", 80, (GOLD, "#ff8ac0"))):
        fx.begin(name, 1.4, False)
        fx.flash(reach * 0.5, colors[0], stop=0.3)
        for i, color in enumerate(colors):
            fx.sparks(12, reach * (1 - i * 0.25), color, start=i * 0.06, size=7, fall=30)
    fx.end()


# The maps
def clash(name, animation, size=1):
    """Two swords that beat upon each other."""
    fx = Effect(name).begin(animation, 0.9)
    fx.disc(fx.thing(alpha=[(0, 0.2), (0.3, 0.9), (0.6, 0.3), (1, 0.2)]), 44 * size, FIRE)
    for way in (-1, 1):
        bone = fx.thing((way * 26 * size, -24 * size), -way * 44, turn=[(0, way * 22), (0.28, -way * 4), (0.4, 0), (1, way * 22)], sx=[(0, size)], sy=[(0, size)])
        sword(fx, bone, 74)
    spark = fx.thing((0, 12 * size), alpha=[(0, 0), (0.26, 0), (0.3, 1), (0.5, 0), (1, 0)], sx=[(0.28, 0.4), (0.5, 1.3)], sy=[(0.28, 0.4), (0.5, 1.3)])
    fx.rays(spark, 8, 4, 40 * size, "#fff0a0", 1)
    fx.star(spark, 26 * size, "#ffffff")
    fx.end()


def guarded(name, dome):
    """A circle on the ground of a tile, with a dome of light over it for newcomers."""
    fx = Effect(name).begin("play01", 2.4)
    for phase in (0, 0.5):
        fx.wave(108, ICE if dome else GOLD, phase=phase, stop=0.98, width=4, flat=0.5)
    floor = fx.thing(alpha=[(0, 0.6), (0.5, 1), (1, 0.6)])
    fx.ring(floor, 108, ICE if dome else GOLD, 4, 0.5)
    if dome:
        fx.glow(floor, (0, 46), [(108 * math.cos(a), 54 * math.sin(a) if a > math.pi else 118 * math.sin(a)) for a in (math.pi * i / 12 for i in range(24))], clear(ICE, 0.05), clear(ICE, 0.4))
        gleam = fx.thing(x=[(0, -50), (0.5, 50), (1, 50)], alpha=[(0, 0), (0.25, 1), (0.5, 0), (1, 0)])
        fx.glow(gleam, (0, 60), curve([(-14, 20), (0, 108), (14, 20)]), clear("#ffffff", 0.6), clear(ICE))
    else:
        fx.rising(8, 150, 70, GOLD, 5)
    fx.end()


def maps():
    clash("jiaozhantexiao", "jiaozhantexiao")
    clash("jinkuang_zhandou", "play01", 0.8)
    clash("jinkuang_chongtu", "play01", 1.2)
    guarded("jinkuang_lingdibaohu", False)
    guarded("jinkuang_xinshoubaohu", True)

    fx = Effect("jinkuang").begin("jinkuang", 1.6)  # the own mine
    bone = fx.thing(y=[(0, 0), (0.5, 10), (1, 0)])
    fx.disc(bone, 48, GOLD)
    ingot(fx, bone, 1.5)
    fx.rising(5, 60, 50, "#fff0c0", 6)
    fx.end()

    fx = Effect("jinkuang_buff")  # charms over a tile
    for i, color in enumerate((GOLD, RED, ICE, VIOLET)):
        fx.begin("play0%d" % (i + 1), 2)
        fx.wave(80, color, stop=0.95, flat=0.5)
        bone = fx.thing((0, 44), y=[(0, 0), (0.5, 9), (1, 0)])
        fx.disc(bone, 46, color)
        fx.shape(bone, [(-15, 24), (15, 24), (15, -24), (-15, -24)], "#fff4cf", "#e9cf8a", INK, 2)
        fx.shape(bone, [(-15, 24), (15, 24), (15, 17), (-15, 17)], light(color, 0.2), dark(color, 0.2), INK, 1.2)
        seal = ([(-6, 10), (6, 10), (0, 4), (7, -2), (-7, -2), (0, -8), (5, -15)], [(0, 11), (-7, 2), (7, 2), (-6, -6), (6, -6), (0, -15)],
                [(-7, 9), (7, 6), (-7, 1), (7, -3), (-7, -8), (7, -14)], [(-7, 10), (7, 10), (7, 0), (-7, 0), (-7, -12), (7, -12)])[i]
        fx.line(bone, seal, dark(color, 0.4), 2.6)
        fx.rising(5, 70, 70, light(color, 0.4), 5)
    fx.end()

    fx = Effect("mazeitexiao").begin("mazeitexiao", 1.6)  # brigands on their way
    smoke(fx, 7, 80, "#8a7a66", y=-8, rise=14)
    bone = fx.thing((0, 20), turn=[(0, -4), (0.5, 5), (1, -4)])
    flag(fx, bone, "#4a4250")
    fx.line(bone, [(20, 38), (34, 22)], "#f2e6d0", 4)
    fx.line(bone, [(34, 38), (20, 22)], "#f2e6d0", 4)
    fx.end()

    fx = Effect("WW_booom").begin("ww_fortress_change", 0.4, False)  # a wall bursts, a fortress changes hands
    explosion(fx, 84)
    fx.end()

    fx = Effect("mazeibaoxiang").begin("baozha", 1, False)  # they are beaten and leave a chest
    explosion(fx, 80)
    fx.begin("baoxiangxunhuan", 2.4)
    fx.turning(12, 90, GOLD)
    bone = fx.thing(y=[(0, 0), (0.5, 5), (1, 0)])
    chest(fx, bone, True)
    fx.rising(6, 70, 70, "#fff0c0", 6)
    fx.end()

    fx = Effect("JinKuang_JinKuangXieZai").begin("animation", 1.2, False)  # gold is unloaded
    for i in range(7):
        late = i * 0.07
        bone = fx.thing((fx.random.uniform(-34, 34), 0), y=[(late, 90), (late + 0.3, 0), (late + 0.38, 12), (late + 0.46, 0), (1, 0)], alpha=[(late, 0), (late + 0.02, 1), (0.85, 1), (1, 0)],
                        turn=[(late, -60), (late + 0.3, 0), (1, 0)])
        ingot(fx, bone, 0.8) if i % 2 else coin(fx, bone)
    fx.flash(60, GOLD, start=0.3, stop=0.9, flat=0.5)
    fx.end()

    for name, animation in (("yinbitexiao", "yinbi"), ("GuoZhan_maisuitexiao", "maisui")):  # what a fortress yields
        fx = Effect(name).begin(animation, 1.8)
        fx.disc(fx.thing(alpha=[(0, 0.5), (0.5, 0.8), (1, 0.5)]), 34, "#cfe6ff" if animation == "yinbi" else GOLD)

        def thing(bone):
            if animation == "yinbi":
                return coin(fx, bone, 9, "#c3ccd6")
            fx.line(bone, curve([(0, -20), (1, 0), (5, 16)], closed=False), "#a8822a", 2.2)
            for y in (0, 6, 12):
                for side in (-1, 1):
                    fx.shape(bone, curve([(1 + y * 0.2, y), (side * 7 + 2, y + 6), (side * 4 + 3, y + 12)]), "#ffe08a", "#d89a2a", INK, 1)
        fx.rising(4, 50, 60, GOLD, shape=thing, y=-10)
        fx.end()

    fx = Effect("guozhan_jiantagongji").begin("animation", 0.9, False)  # the arrow tower shoots
    for i, turn in enumerate((24, 40, 56, 124, 140, 156)):
        late, a = i * 0.06, math.radians(-turn)
        bone = fx.thing((0, 0), turn, x=[(late, 0), (late + 0.4, 170 * math.cos(a))], y=[(late, 0), (late + 0.4, 130 * math.sin(a))], alpha=[(late, 0), (late + 0.02, 1), (late + 0.34, 1), (late + 0.4, 0)],
                        sx=[(0, 0.6)], sy=[(0, 0.6)])
        fx.shot(bone)
    fx.flash(30, GOLD, stop=0.4)
    fx.end()

    fx = Effect("GuoZhan_ZhongYangPingYuan").begin("animation", 2)  # the spring that refreshes
    for phase in (0, 0.33, 0.66):
        fx.wave(80, ICE, phase=phase, stop=0.95, flat=0.45)
    fx.disc(fx.thing(alpha=[(0, 0.6), (0.5, 1), (1, 0.6)]), 70, JADE, 0.8, 0.45)
    fx.rising(10, 90, 100, "#d0fff0", 6)
    fx.end()

    fx = Effect("guozhan_judiankeyidong").begin("fire", 1)  # a fortress that can be reached
    bone = fx.thing(y=[(0, 4), (0.5, 18), (1, 4)])
    fx.disc(bone, 36, LEAF, 0.8, y=26)
    fx.arrowhead(bone, 30, "#5fc84a")
    fx.end()


# Battles. "hit" is seen on who strikes, "beHit" on who is struck; both are drawn for a blow to the upper right, as the rows of the field run.
WAY = -26.6


def blow(name, seconds, struck, strike=None):
    fx = Effect(name).begin("hit", 0.5, False)
    (strike or swing)(fx)
    fx.begin("beHit", seconds, False)
    struck(fx)
    fx.end()


def swing(fx, color="#ffe0a0"):
    fx.blade(WAY + 60, 0, 150, 40, color, 30, 20, 0.6)


def loose(count, color="#fff0c0"):
    """Arrows that leave the bow."""
    def strike(fx):
        a = math.radians(-WAY)
        for i in range(count):
            late, side = i * 0.12, (i - (count - 1) / 2) * 16
            bone = fx.thing((-side * math.sin(a), side * math.cos(a) + 20), WAY, x=[(late, 0), (late + 0.5, 300 * math.cos(a))], y=[(late, 0), (late + 0.5, 300 * math.sin(a))],
                            alpha=[(late, 0), (late + 0.03, 1), (late + 0.4, 1), (late + 0.5, 0)])
            fx.shot(bone, 70, color)
        fx.flash(34, color, 10, 24, stop=0.5)
    return strike


def pierced(count, color="#fff0c0", big=1):
    """Arrows that arrive."""
    def struck(fx):
        a = math.radians(-WAY)
        for i in range(count):
            late, side = i * 0.1, (i - (count - 1) / 2) * 22
            bone = fx.thing((-side * math.sin(a), side * math.cos(a)), WAY, x=[(late, -240 * math.cos(a)), (late + 0.2, 10), (1, 10)], y=[(late, -240 * math.sin(a)), (late + 0.2, 5), (1, 5)],
                            alpha=[(late, 0), (late + 0.03, 1), (0.75, 1), (0.9, 0)], sx=[(0, big)], sy=[(0, big)])
            fx.shot(bone, 70, color)
        fx.flash(60 * big, color, start=0.2, stop=0.6)
        fx.sparks(9, 70 * big, color, start=0.2, stop=0.8)
    return struck


def cuts(turns, color, length=200, depth=46, sparks=10, gap=0.16, last=0.36):
    """Blades that sweep over the one who is struck."""
    def struck(fx):
        for i, turn in enumerate(turns):
            fx.blade(turn, i * gap, length, depth, color, last=last)
        fx.flash(70, color, start=0.1, stop=0.6)
        fx.sparks(sparks, 100, light(color, 0.4), start=0.15, stop=0.95, size=6)
    return struck


def rain(fx):
    for i in range(14):
        late, x = fx.random.uniform(0, 0.55), fx.random.uniform(-90, 90)
        y = fx.random.uniform(-40, 30)
        bone = fx.thing((x, y), 66, x=[(late, -110), (late + 0.16, 0), (1, 0)], y=[(late, 250), (late + 0.16, 0), (1, 0)], alpha=[(late, 0), (late + 0.02, 1), (0.85, 1), (1, 0)], sx=[(0, 0.8)], sy=[(0, 0.8)])
        fx.shot(bone)
    fx.flash(80, GOLD, start=0.3, stop=0.9, flat=0.5)


def thunder(fx):
    for i, x in enumerate((0, -34, 30)):
        late = i * 0.18
        bone = fx.thing((x, -40), alpha=[(late, 0), (late + 0.02, 1), (late + 0.08, 0.3), (late + 0.1, 1), (late + 0.26, 0)])
        path = [(0, 0)]
        while path[-1][1] < 320:
            path.append((fx.random.uniform(-22, 22), path[-1][1] + fx.random.uniform(26, 44)))
        fx.line(bone, path, clear("#8ab0ff", 0.8), 13)
        fx.line(bone, path, "#ffffff", 4)
        fx.flash(70, "#a8c4ff", x, -36, late, late + 0.5, flat=0.5)
    fx.sparks(10, 90, "#d0e0ff", y=-30, start=0.1, up=True)


def blaze(fx):
    for i in range(11):
        x, late = (i - 5) * 42 + fx.random.uniform(-10, 10), abs(i - 5) * 0.035
        tall = fx.random.uniform(0.8, 1.3)
        bone = fx.thing((x, (i % 3 - 1) * 24 - 20), sy=[(late, 0.1), (late + 0.15, tall), (late + 0.3, tall * 0.8), (late + 0.45, tall * 1.15), (0.75, tall), (1, 0.2)], alpha=[(late, 0), (late + 0.05, 1), (0.8, 1), (1, 0)])
        fx.flame(bone, 78, 150)
    fx.flash(260, FIRE, start=0, stop=1, flat=0.4)
    fx.sparks(16, 190, "#ffd890", start=0.2, up=True, size=7)


def sweep(fx):
    fx.blade(0, 0, 520, 90, "#ffd27a", 0, -40, 0.5)
    fx.blade(180, 0.2, 460, 70, "#ffb04a", 0, 20, 0.5)
    smoke(fx, 8, 230, "#9a8468", 0.15, 0.95, y=-40, rise=20)
    fx.sparks(14, 240, "#ffe7a8", start=0.15, flat=0.4, size=7)


def whirlwind(fx):
    for i in range(6):
        width, y = 24 + i * 15, -50 + i * 30
        bone = fx.thing((0, y), x=[(0, 0), (0.25, 12 - i * 2), (0.5, -10), (0.75, 12), (1, 0)], alpha=[(0, 0), (0.12, 0.95), (0.8, 0.95), (1, 0)], sx=[(0, 0.4), (0.2, 1), (1, 1.25)])
        fx.line(bone, curve([(width * math.cos(a), width * 0.3 * math.sin(a)) for a in (math.pi * (0.2 + k / 5) for k in range(9))], closed=False), "#d8fff0", 8)
        fx.line(bone, curve([(width * math.cos(a), width * 0.3 * math.sin(a)) for a in (math.pi * (1.1 + k / 6) for k in range(6))], closed=False), clear("#6ac8a8", 0.9), 5)
    fx.sparks(12, 100, "#c8ffe8", flat=0.6)


def rocks(fx):
    for i in range(7):
        x, size = (i - 3) * 26, fx.random.uniform(0.7, 1.2) * (1.3 - abs(i - 3) * 0.2)
        late = abs(i - 3) * 0.04
        bone = fx.thing((x, -60), (i - 3) * 7, sy=[(late, 0), (late + 0.12, 1.15), (late + 0.2, 1), (0.75, 1), (1, 0.1)], alpha=[(late, 0), (late + 0.02, 1), (0.85, 1), (1, 0)])
        fx.shape(bone, [(-17 * size, 0), (-10 * size, 60 * size), (2, 92 * size), (12 * size, 54 * size), (18 * size, 0)], "#c8ab84", "#6a4c34", INK, 2)
        fx.line(bone, [(2, 84 * size), (-2, 44 * size), (4, 8)], clear("#fff0d0", 0.7), 2)
    smoke(fx, 7, 110, "#a89070", 0.05, 0.8, y=-56, rise=16)
    fx.sparks(8, 120, "#e8cfa0", y=-40, start=0.05, up=True, fall=60)


def crash(color, count=12):
    def struck(fx):
        fx.flash(95, color, stop=0.5)
        star = fx.pop(0, 0.7)
        fx.rays(star, count, 10, 96, light(color, 0.4), 1, 0.6)
        fx.wave(120, color, stop=0.7, width=9)
        fx.sparks(12, 120, light(color, 0.5), fall=40, size=7)
    return struck


def claws(fx):
    for i in range(4):
        fx.blade(58, i * 0.05, 190, 22, "#ffb84a" if i % 2 else "#ff8a3a", (i - 1.5) * 30, (1.5 - i) * 12, 0.6)
    fx.flash(80, FIRE, start=0.15, stop=0.7)
    fx.sparks(12, 110, "#ffe08a", start=0.15)


def mark(fx):
    aim = fx.thing(turn=[(0, -90), (0.35, 0), (1, 0)], sx=[(0, 2), (0.35, 1), (1, 1)], sy=[(0, 2), (0.35, 1), (1, 1)], alpha=[(0, 0), (0.1, 1), (0.8, 1), (1, 0)])
    fx.ring(aim, 54, RED, 5)
    fx.ring(aim, 22, RED, 4)
    for a in range(4):
        x, y = math.cos(a * math.pi / 2), math.sin(a * math.pi / 2)
        fx.line(aim, [(x * 40, y * 40), (x * 72, y * 72)], RED, 5)
    fx.flash(60, RED, start=0.4, stop=0.8)
    fx.sparks(10, 90, "#ffc0a0", start=0.42)


def healing(color):
    def struck(fx):
        fx.wave(95, color, y=-60, stop=0.9, flat=0.4)
        fx.wave(95, color, y=-60, start=0.25, stop=1, flat=0.4)
        column = fx.thing((0, -60), alpha=[(0, 0), (0.2, 0.9), (0.7, 0.8), (1, 0)], sx=[(0, 0.5), (0.3, 1), (1, 0.8)])
        fx.glow(column, (0, 60), [(-56, 0), (-44, 180), (44, 180), (56, 0), (0, -20)], clear(color, 0.8), clear(color))
        for i in range(8):
            x, late = fx.random.uniform(-60, 60), i * 0.06
            bone = fx.thing((x, -60), fx.random.uniform(-40, 40), y=[(late, 0), (late + 0.5, 150)], x=[(late, 0), (late + 0.25, 12), (late + 0.5, -6)], alpha=[(late, 0), (late + 0.08, 1), (late + 0.4, 1), (late + 0.5, 0)])
            fx.shape(bone, curve([(0, -10), (7, 0), (0, 13), (-7, 0)]), light(color, 0.6), dark(color, 0.2), dark(color, 0.5), 1.2)
        fx.sparks(8, 90, "#f0ffe0", start=0.2, up=True)
    return struck


def bubbles(fx):
    fx.flash(90, VIOLET, stop=0.9)
    for i in range(10):
        late, size = i * 0.05, fx.random.uniform(8, 20)
        bone = fx.thing((fx.random.uniform(-60, 60), fx.random.uniform(-50, 0)), y=[(late, 0), (late + 0.45, 110)], sx=[(late, 0.3), (late + 0.3, 1), (late + 0.45, 1.5)], sy=[(late, 0.3), (late + 0.3, 1), (late + 0.45, 1.5)],
                        alpha=[(late, 0), (late + 0.05, 1), (late + 0.38, 1), (late + 0.45, 0)])
        fx.shape(bone, oval(0, 0, size, size, 12), clear("#b8f06a", 0.75), clear("#5a7a2a", 0.85), "#2e3a18", 1.6)
        fx.disc(bone, size * 0.4, "#ffffff", 0.8, x=-size * 0.3, y=size * 0.35, corners=6)
    smoke(fx, 6, 70, "#6a4a8a", 0.1, 1, rise=60)


def banners(fx):
    for i in range(5):
        late = abs(i - 2) * 0.05
        bone = fx.thing(((i - 2) * 88, -20), y=[(late, -60), (late + 0.15, 10), (late + 0.22, 0), (1, 0)], alpha=[(late, 0), (late + 0.05, 1), (0.8, 1), (1, 0)], turn=[(0, 0), (0.4, 4), (0.7, -4), (1, 0)])
        flag(fx, bone, "#d8402e" if i % 2 == 0 else "#e0a030")
    fx.flash(240, GOLD, start=0.05, stop=0.8, flat=0.35)
    fx.sparks(16, 230, "#ffe08a", start=0.1, up=True, size=7)


def guards(color):
    def struck(fx):
        fx.flash(80, color, stop=0.8)
        shield(fx, fx.pop(0, 0.95), 46, color)
        fx.wave(105, color, start=0.1, stop=0.8)
        fx.sparks(8, 90, light(color, 0.5), start=0.15, up=True)
    return struck


def battles():
    blow("heroSkillPuTongGongJi", 0.5, cuts((WAY + 60,), "#ffe0a0", 170, 42, 7, last=0.7))
    blow("heroSkillChengShengZhuiJi", 0.8, cuts((WAY + 50, WAY + 120, WAY + 85), "#ffd27a"))
    blow("heroSkillFengJuanCanYun", 1, whirlwind)
    blow("heroSkillYeMuQiXi", 0.8, cuts((40, 130), "#8a6ad8", 210, 40))
    blow("heroSkillLongXingHuBu", 0.8, claws)
    blow("heroSkillYongGuanSanJun", 0.9, cuts((90, 40, 140), "#ffc23a", 220, 44, 14))
    blow("heroSkillYueZhanYueYong", 0.8, cuts((-40, 220, 90), "#ff6a4a"))
    blow("heroSkillHengSaoQianJun", 1, sweep)
    blow("heroSkillShiPoJingTian", 1, rocks)
    blow("heroSkillPoFuChenZhou", 0.8, crash(RED, 8))
    blow("heroSkillTongChongDiKai", 1, guards(GOLD))
    blow("heroSkillXueZhan", 0.8, cuts((35, 145), "#e8283a", 210, 50, 14))
    blow("heroSkillZhongJi", 0.7, crash(GOLD))
    blow("heroSkillWuShuang", 0.9, cuts((45, 135, 0, 90), "#bfe4ff", 240, 48, 16, 0.11))
    blow("heroSkillChuanYunQiangNu", 0.7, pierced(1, "#ffd27a", 1.5), loose(1))
    blow("heroSkillJianYuFenFei", 1.1, rain, loose(5))
    blow("heroSkillQuSanSheJi", 0.8, pierced(1, "#a8e8ff"), loose(1, "#a8e8ff"))
    blow("heroSkillYiShiErNiao", 0.8, pierced(2), loose(2))
    blow("heroSkillRuoDianDongXi", 0.9, mark, loose(1, "#ffb0a0"))
    blow("heroSkillHuoShaoLianYing", 1.3, blaze)
    blow("heroSkillJiuTianLuoLei", 0.9, thunder)
    blow("heroSkillHuiChun", 1.1, healing(LEAF))
    blow("heroSkillShengShou", 1.1, healing("#ffe27a"))
    blow("heroSkillZhengJunDaiFa", 1.2, banners)
    blow("heroSkillZhiMingWuDu", 1.1, bubbles)

    fx = Effect("heroSkillGongJiTiShi").begin("hitPrompt", 1.2)  # under the one whose turn it is
    fx.ring(fx.thing(alpha=[(0, 0.7), (0.5, 1), (1, 0.7)]), 62, GOLD, 5, 0.42)
    fx.wave(78, GOLD, stop=0.95, flat=0.42)
    fx.disc(fx.thing(alpha=[(0, 0.5), (0.5, 0.9), (1, 0.5)]), 62, GOLD, 0.7, 0.42)
    fx.end()

    # What lasts on a hero or comes over him; the ground he stands on is the middle.
    def state(name, seconds=1.6, loop=True):
        return Effect(name).begin("fire", seconds, loop)

    fx = state("heroSkillPoJia")  # armour broken
    bone = fx.thing((0, 60), y=[(0, 0), (0.5, 5), (1, 0)])
    shield(fx, bone, 24, "#8a9ab0")
    fx.line(bone, [(4, 26), (-5, 10), (5, 0), (-4, -12), (2, -26)], INK, 4)
    fx.rising(3, 40, -40, RED, 5, y=50)
    fx.end()

    for name, color, down in (("heroSkillQiaoZhanAttack", RED, False), ("heroSkillGangLie", FIRE, False), ("heroSkillChongZheng", LEAF, False)):
        fx = state(name)  # strength that rises about him
        fx.wave(66, color, stop=0.95, flat=0.42)
        fx.disc(fx.thing(alpha=[(0, 0.5), (0.5, 0.9), (1, 0.5)]), 60, color, 0.7, 0.42)
        for i in range(3):
            bone = fx.thing(((i - 1) * 38, 26), 180, phase=i * 0.31, y=[(0, -10), (1, 70)], alpha=[(0, 0), (0.2, 1), (0.6, 1), (1, 0)])
            fx.arrowhead(bone, 13, color)
        fx.end()

    fx = state("heroSkillQiaoZhanDefence")  # holds his ground
    fx.wave(66, ICE, stop=0.95, flat=0.42)
    for i in range(4):
        bone = fx.thing(phase=i / 4, x=[(0, -56), (0.25, 0), (0.5, 56), (0.75, 0), (1, -56)], y=[(0, 30), (0.25, 12), (0.5, 30), (0.75, 48), (1, 30)], alpha=[(0, 0.8), (0.25, 1), (0.5, 0.8), (0.75, 0.25), (1, 0.8)])
        shield(fx, bone, 14, "#4a8ad0")
    fx.end()

    fx = state("heroSkillChenMo")  # can't speak a word
    bone = fx.thing((34, 120), y=[(0, 0), (0.5, 6), (1, 0)])
    fx.shape(bone, curve([(-24, 0), (-14, 17), (14, 17), (24, 0), (14, -16), (-6, -16), (-18, -28), (-16, -12)]), "#ffffff", "#d0d8e8", INK, 2)
    fx.line(bone, [(-11, 10), (11, -9)], RED, 6)
    fx.line(bone, [(11, 10), (-11, -9)], RED, 6)
    fx.end()

    fx = state("heroSkillLingQiao", 1.2)  # light on his feet
    for i in range(3):
        bone = fx.thing((0, 8 + i * 22), phase=i * 0.3, x=[(0, -18), (0.5, 18), (1, -18)], alpha=[(0, 0.3), (0.5, 1), (1, 0.3)])
        fx.line(bone, curve([(-46, 4), (-16, -8), (20, -7), (44, 6)], closed=False), clear("#c8ffe8", 0.9), 6)
    fx.rising(5, 80, 90, "#d8fff0", 5)
    fx.end()

    fx = state("heroSkillZhiMang")  # sees nothing
    for i in range(5):
        bone = fx.thing(((i - 2) * 19, 116 + (i % 2) * 9), phase=i * 0.2, x=[(0, -6), (0.5, 6), (1, -6)], sx=[(0, 1), (0.5, 1.15), (1, 1)], alpha=[(0, 0.85), (1, 0.85)])
        fx.shape(bone, oval(0, 0, 20, 13, 10), clear("#5a5068", 0.9), clear("#1c1824", 0.95), None)
    fx.end()

    fx = state("heroSkillHunLuan")  # stars round his head
    for i in range(5):
        bone = fx.thing((0, 140), phase=i / 5, x=[(0, -40), (0.25, 0), (0.5, 40), (0.75, 0), (1, -40)], y=[(0, 0), (0.25, -11), (0.5, 0), (0.75, 11), (1, 0)], turn=[(0, 0), (1, 180)])
        points = [(11 * (1 if k % 2 == 0 else 0.45) * math.sin(k * math.pi / 5), 11 * (1 if k % 2 == 0 else 0.45) * math.cos(k * math.pi / 5)) for k in range(10)]
        fx.shape(bone, points, "#fff0a0", GOLD, INK, 1.4)
    fx.end()

    for name, color in (("heroSkillWuShenYingHunAttack", GOLD), ("heroSkillWuShenYingHunDefence", ICE), ("heroSkillYuXue", "#e8283a")):
        fx = state(name, 1.1, False)  # a spirit passes over
        fx.wave(85, color, stop=0.8, flat=0.42)
        fx.flash(70, color, y=60, stop=0.9)
        soul = fx.thing((0, 20), y=[(0, 0), (1, 120)], alpha=[(0, 0), (0.15, 1), (0.6, 0.9), (1, 0)], sx=[(0, 0.6), (0.4, 1), (1, 0.7)])
        fx.flame(soul, 74, 120, mix(color, "#ffffff", 0.15), "#ffffff")
        fx.sparks(10, 110, light(color, 0.4), y=30, up=True, size=6)
        fx.end()

    fx = state("heorSkillShenBing", 1, False)  # a weapon of the gods comes down
    bone = fx.thing((0, 20), 180, y=[(0, 240), (0.25, 40), (0.32, 46), (0.75, 44), (1, 44)], alpha=[(0, 0), (0.05, 1), (0.8, 1), (1, 0)])
    fx.glow(bone, (0, 20), [(-22, -120), (22, -120), (14, 60), (-14, 60)], clear(GOLD, 0.8), clear(GOLD))
    fx.shape(bone, [(-3, -110), (3, -110), (3, 10), (-3, 10)], "#c8402e", "#6a2016", INK, 1.4)
    fx.shape(bone, [(-4, 10), (4, 10), (8, 22), (0, 58), (-8, 22)], "#ffffff", STEEL, INK, 1.8)
    fx.shape(bone, curve([(5, 12), (14, 24), (28, 30), (30, 6), (20, -14), (14, -10), (13, 2)]), "#ffffff", STEEL, INK, 1.8)
    fx.wave(110, GOLD, start=0.25, stop=0.9, width=7, flat=0.42)
    fx.flash(90, GOLD, start=0.24, stop=0.7, flat=0.6)
    fx.sparks(12, 110, "#ffe08a", start=0.25, up=True)
    fx.end()


if __name__ == "__main__":
    screens()
    maps()
    battles()
