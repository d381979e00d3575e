#!/usr/bin/env python3
"""Writes the heroes: one body in armour, dressed and armed in many ways. Run from the repo's root."""
from draw import INK, Skeleton, clear, curve, dark, light, limb, mix, oval

GOLD, STEEL, SKIN, HAIR = "#d9a441", "#aeb6bd", "#f0c49a", "#241a1c"


def shadow(s, half):
    """On the ground, where it stays when the figure leaps."""
    s.bone("ground", "-", 0, 0)
    for share, alpha in ((1, 0.16), (0.72, 0.22)):
        s.shape("ground", oval(3, 0, half * share, half * share * 0.3, 18), clear("#1c1410", alpha), clear("#1c1410", alpha), None)


def body(s):
    """The bones of a person of about 190 who looks to the right; the near side is on the left."""
    shadow(s, 50)
    s.bone("body", "-", 0, 0)
    s.bone("hips", "body", 0, 66)
    s.bone("torso", "hips", 0, 4)
    s.bone("cape", "torso", -9, 44, 6)
    s.bone("armB", "torso", 16, 40, -16)
    s.bone("foreB", "armB", 0, -23, -62)
    s.bone("weapon", "foreB", 0, -24, 84)
    s.bone("legB", "hips", 9, -2, -6)
    s.bone("shinB", "legB", 0, -30, 6)
    s.bone("footB", "shinB", 0, -30)
    s.bone("leg", "hips", -9, -2, 6)
    s.bone("shin", "leg", 0, -30, 0)
    s.bone("foot", "shin", 0, -30, -6)
    s.bone("skirt", "hips", 0, 0)
    s.bone("head", "torso", 4, 50)
    s.bone("plume", "head", 3, 60)
    s.bone("arm", "torso", -17, 39, 24)
    s.bone("fore", "arm", 0, -23, -58)


def leg(s, side, cloth, boot, trim):
    s.shape("leg" + side, curve(limb(30, 10, 8.5)), light(cloth, 0.1), dark(cloth))
    s.shape("foot" + side, curve([(-7, 4), (-8, -4), (6, -4.5), (17, -4), (18, 1), (9, 4), (5, 8)]), boot, dark(boot, 0.5))
    s.shape("shin" + side, curve([(-8, 3), (0, 5), (8, 3), (7.5, -12), (6.5, -28), (-7, -28), (-8.5, -12)]), light(boot, 0.12), dark(boot, 0.4))
    s.shape("shin" + side, [(-4, 2), (5, 3), (6.5, -8), (3, -17), (-3, -9)], light(trim), dark(trim))


def arm(s, side, cloth, armour, trim, sleeve=False):
    s.shape("arm" + side, curve(limb(23, 8.5, 7)), light(cloth, 0.1), dark(cloth))
    if sleeve:
        s.shape("fore" + side, curve([(-7, 4), (7, 4), (9, -10), (15, -26), (-2, -30), (-16, -25), (-9, -10)]), light(cloth, 0.15), dark(cloth))
        s.line("fore" + side, [(14, -25), (-2, -28.5), (-15, -24)], trim, 2)
    else:
        s.shape("fore" + side, curve(limb(20, 7, 5.5)), armour, dark(armour))
        s.shape("fore" + side, [(-6.5, -3), (6.5, -3), (6, -7), (-6, -7)], trim, dark(trim), None)
        s.shape("fore" + side, [(-5.5, -15), (5.5, -15), (5, -18), (-5, -18)], trim, dark(trim), None)


def hand(s, side):
    s.shape("fore" + side, oval(0, -23, 5.5, 6, 9), SKIN, dark(SKIN, 0.2))


def pauldron(s, side, armour, trim):
    s.shape("arm" + side, curve([(-12, -8), (-11, 4), (-3, 10), (7, 8), (12, 0), (11, -11), (0, -14)]), light(armour, 0.3), dark(armour))
    s.line("arm" + side, curve([(-11, -3), (0, -7), (11, -5)], closed=False), trim, 2.2)
    s.line("arm" + side, curve([(-10, 3), (0, 0), (11, 1)], closed=False), dark(armour, 0.5), 1)


def cuirass(s, armour, cloth, trim):
    outline = curve([(-17, 0), (-16, 14), (-21, 32), (-17, 44), (-6, 50), (9, 50), (18, 43), (20, 31), (16, 14), (16, 0), (0, -3)]) 
    s.shape("torso", outline, light(armour, 0.2), dark(armour, 0.35))
    for y, half in ((34, 19), (26, 17.5), (18, 15.5)):
        s.line("torso", curve([(-half, y + 1), (2, y - 3), (half - 1, y + 1)], closed=False), dark(armour, 0.55), 1.1)
        for x in range(-12, 16, 6):
            s.line("torso", [(x, y - 1), (x, y - 7)], clear(dark(armour, 0.55), 0.6), 0.6)
    for x, y in ((-7, 31), (11, 31)):
        s.shape("torso", oval(x, y, 7, 7.5, 12), light(trim, 0.5), dark(trim, 0.25), dark(trim, 0.6), 1.2)
        s.glow("torso", (x - 1.5, y + 2), oval(x, y, 4.5, 5, 8), "#fffbe8d0")
    s.shape("torso", curve([(-11, 49), (-3, 40), (5, 38), (13, 47), (8, 53), (-5, 53)]), light(cloth, 0.15), dark(cloth))
    s.shape("torso", [(-17.5, 8), (17, 8), (17.5, 0), (-18, 0)], trim, dark(trim, 0.45))
    s.shape("torso", oval(3, 4, 7, 6, 10), light(trim, 0.45), dark(trim, 0.2))


def skirt(s, armour, cloth, trim):
    s.shape("skirt", curve([(-17, 6), (17, 6), (22, -18), (19, -34), (4, -30), (-12, -35), (-23, -30), (-22, -14)]), light(cloth, 0.1), dark(cloth, 0.4))
    for points in ([(4, 6), (18, 6), (24, -10), (21, -25), (8, -23)], [(-18, 6), (-2, 6), (0, -24), (-13, -28), (-25, -23), (-24, -9)]):
        s.shape("skirt", points, light(armour, 0.15), dark(armour, 0.4))
        low, high = min(y for _, y in points), 6
        left, right = min(x for x, _ in points), max(x for x, _ in points)
        for share in (0.35, 0.62):
            y = high + (low - high) * share
            s.line("skirt", [(left + 3 - 1.5 * share, y), (right - 3 + 1.5 * share, y + 1)], trim if share > 0.5 else dark(armour, 0.5), 1.3)
    s.shape("skirt", curve([(-2, 4), (8, 4), (9, -20), (3, -30), (-3, -21)]), light(trim, 0.1), dark(trim, 0.5))


def cape(s, color, trim):
    s.shape("cape", curve([(-6, 6), (14, 6), (12, -30), (6, -72), (-12, -84), (-34, -78), (-26, -44), (-14, -14)]), light(color, 0.1), dark(color, 0.45))
    s.line("cape", curve([(5, -72), (-12, -82), (-33, -76)], closed=False), trim, 2.4)
    for fold in ([(2, -4), (-3, -36), (-8, -74)], [(-6, -12), (-14, -42), (-24, -72)]):
        s.line("cape", curve(fold, 3, False), clear(dark(color, 0.6), 0.6), 1.6)


def face(s, skin=SKIN, beard=None, brows=HAIR, woman=False):
    s.shape("head", curve([(-13, 14), (-15, 28), (-10, 42), (6, 45), (19, 38), (21, 24), (18, 10), (8, 1), (-3, 3)]), light(skin, 0.25), dark(skin, 0.12))
    for x, width in ((3, 3.6), (15, 3.1)):
        s.shape("head", oval(x, 21, width, 4.2 if woman else 3.4, 10), "#fffdf6", "#f3e6d4", INK, 1)
        s.shape("head", oval(x + 1, 20.8, 2, 3.1 if woman else 2.7, 8), "#1c1214", "#3b2622", None)
        s.line("head", curve([(x - width - 1, 21.5), (x, 25.5 if woman else 24.5), (x + width + 0.5, 22.5)], closed=False), INK, 1.6)
        lift = 2 if woman else 0
        s.line("head", [(x - 4.5, 28.5 + lift if x < 9 else 26.5 + lift), (x + 4, 26.5 + lift if x < 9 else 29 + lift)], brows, 1.2 if woman else 2.6)
    s.line("head", [(10.5, 17), (12, 13.5), (9.5, 13)], dark(skin, 0.45), 1)
    s.line("head", [(5.5, 8.5), (9.5, 7.8), (13, 9)], "#b03a35" if woman else dark(skin, 0.6), 1.6 if woman else 1.3)
    s.glow("head", (0, 14), oval(0, 14, 5, 3.5, 8), clear("#e8705a", 0.35))
    if beard == "long":
        s.shape("head", curve([(-4, 10), (4, 11), (9, 5.5), (14, 11), (18, 10), (16, -8), (9, -34), (4, -14), (-3, -2)]), light(HAIR, 0.1), HAIR)
        s.line("head", [(8.5, 2), (9, -12), (9, -26)], light(HAIR, 0.3), 1)
    elif beard == "short":
        s.shape("head", curve([(0, 9), (5, 11), (9.5, 9.5), (14, 11), (17.5, 9), (14, 3), (10, -8), (6, 2)]), light(HAIR, 0.1), HAIR, None)
    elif beard == "full":
        s.shape("head", curve([(-9, 14), (-2, 10), (5, 11), (9.5, 6), (14, 11), (18, 13), (17, 2), (9, -8), (-2, -2)]), light(HAIR, 0.12), HAIR)


def helmet(s, armour, trim, plume):
    """A pointed helmet with a brim, a tassel at its tip and a neck guard of small plates."""
    s.shape("head", curve([(-15, 32), (-4, 30), (-6, 14), (-9, 0), (-20, -6), (-27, 0), (-23, 18)]), light(armour, 0.15), dark(armour, 0.45))
    for y in (20, 12, 4):
        s.line("head", [(-23 - (20 - y) * 0.15, y - 2), (-7 - (20 - y) * 0.1, y)], trim if y == 12 else dark(armour, 0.6), 1.3)
    s.shape("plume", curve([(-2, 14), (3, 14), (6, 4), (2, -3), (-8, -2), (-18, -16), (-31, -22), (-29, -4), (-18, 9)]), light(plume, 0.25), dark(plume, 0.35))
    s.line("plume", curve([(-1, 9), (-11, 4), (-24, -14)], closed=False), dark(plume, 0.4), 1.2)
    s.shape("head", curve([(-18, 30), (-17, 40), (-9, 51), (-1, 59), (3, 66), (7, 59), (15, 50), (22, 39), (23, 31), (8, 34), (-6, 32)]), light(armour, 0.45), dark(armour, 0.3))
    for x in (-9, 2, 13):
        s.line("head", curve([(3, 60), (x * 0.8 + 1, 50), (x, 36)], closed=False), trim if x == 2 else dark(armour, 0.45), 2 if x == 2 else 1)
    s.shape("head", curve([(-20, 28), (-6, 32), (9, 34), (25, 30), (26, 35), (9, 41), (-7, 39), (-20, 35)]), light(trim, 0.35), dark(trim, 0.3))
    s.shape("head", curve([(4, 35), (6, 44), (11, 51), (16, 44), (18, 35), (11, 32)]), light(trim, 0.55), trim)
    s.shape("head", oval(11, 40, 2.8, 3.4, 8), "#ff7a5a", "#a01818", dark(trim, 0.6), 0.8)


def hair(s, color=HAIR, length=30):
    """Hair that falls over the back, behind the face."""
    s.shape("head", curve([(-4, 44), (-17, 36), (-20, 16), (-24, 10 - length), (-12, 4 - length), (-5, 6), (4, 30)]), light(color, 0.18), color)


def locks(s, color=HAIR):
    """Hair above the forehead."""
    s.shape("head", curve([(-15, 12), (-18, 30), (-11, 46), (4, 51), (18, 46), (22, 33), (17, 38), (10, 33), (2, 37), (-6, 28), (-9, 18)]), light(color, 0.2), color)


def crown(s, armour, trim, plume):
    """Hair bound up in a small golden crown."""
    locks(s)
    s.shape("head", curve([(-8, 48), (-7, 58), (2, 62), (9, 56), (8, 48)]), light(HAIR, 0.2), HAIR)
    s.shape("head", curve([(-11, 45), (-10, 56), (0, 64), (11, 55), (12, 44), (1, 47)]), light(trim, 0.5), dark(trim, 0.2))
    s.line("head", [(-17, 54), (18, 51)], light(trim, 0.2), 2.4)
    s.shape("plume", curve([(-6, -10), (-10, -8), (-22, -26), (-26, -54), (-19, -50), (-13, -28)]), light(plume, 0.2), dark(plume, 0.3))


def scarf(s, armour, trim, plume):
    """A soft cap with a golden band, its ends over the shoulder."""
    s.shape("plume", curve([(-12, -16), (-20, -18), (-32, -44), (-34, -66), (-24, -62), (-18, -44)]), light(plume, 0.1), dark(plume, 0.4))
    s.shape("head", curve([(-18, 26), (-20, 42), (-13, 57), (1, 62), (14, 58), (21, 46), (22, 33), (8, 36), (-6, 34)]), light(plume, 0.25), dark(plume, 0.35))
    s.line("head", curve([(-12, 55), (2, 50), (15, 56)], closed=False), dark(plume, 0.45), 1.4)
    s.line("head", curve([(-18, 46), (0, 43), (20, 47)], closed=False), dark(plume, 0.45), 1.2)
    s.shape("head", curve([(-19, 27), (-6, 31), (9, 33), (22, 30), (23, 37), (9, 41), (-7, 39), (-20, 35)]), light(trim, 0.35), dark(trim, 0.3))
    s.shape("head", oval(11, 37, 4, 4.6, 8), "#d8f5e0", "#2f8f5c", dark(trim, 0.5), 1)


def pheasant(s, armour, trim, plume):
    """A golden diadem with two long pheasant feathers."""
    locks(s, "#38222a")
    for lift, tone in ((0, 0.1), (9, 0.3)):
        feather = curve([(0, -14), (-8, 10 + lift), (-30, 32 + lift), (-62, 34 + lift), (-88, 10 + lift)], closed=False)
        s.line("plume", feather, INK, 7)
        s.line("plume", feather, light(plume, tone), 4)
        for share in (0.35, 0.55, 0.72, 0.88):
            x, y = feather[min(len(feather) - 1, int(share * len(feather)))]
            s.line("plume", [(x - 2.2, y - 2.2), (x + 2.2, y + 2.2)], "#f4e3b0", 2)
    s.shape("head", curve([(-19, 28), (-8, 33), (4, 38), (11, 50), (15, 38), (23, 33), (23, 29), (10, 32), (-6, 29)]), light(trim, 0.5), dark(trim, 0.25))
    s.shape("head", oval(11, 38, 2.8, 3.6, 8), "#ff8a9a", "#b01838", dark(trim, 0.6), 0.8)
    s.shape("head", oval(-14, 14, 2.4, 4, 8), light(trim, 0.4), trim, dark(trim, 0.5), 0.8)


def horns(s, armour, trim, plume):
    """The pointed helmet with two horns."""
    helmet(s, armour, trim, plume)
    for points in ([(2, 42), (-5, 54), (-3, 70), (6, 78), (4, 66), (6, 54), (9, 45)], [(15, 45), (20, 54), (29, 60), (37, 74), (38, 58), (30, 48), (21, 41)]):
        s.shape("head", curve(points), light(trim, 0.55), dark(trim, 0.2))


def bandana(s, armour, trim, plume):
    """Wild hair under a cloth, with feathers and a bell."""
    locks(s)
    s.shape("head", curve([(-14, 40), (-22, 50), (-18, 54), (-24, 62), (-12, 58), (-6, 64), (0, 54), (4, 50)]), light(HAIR, 0.2), HAIR)
    for turn, length in ((0, 30), (9, 36), (18, 28)):
        s.shape("plume", curve([(-12, -16), (-18 - turn * 0.5, -4), (-22 - turn, length - 12), (-19 - turn, length), (-13 - turn, length - 10), (-8 - turn * 0.4, -6)]), "#fff8ea", light(plume, 0.2))
    s.shape("head", curve([(-19, 27), (-6, 31), (9, 34), (22, 31), (23, 38), (9, 42), (-7, 40), (-20, 36)]), light(plume, 0.15), dark(plume, 0.3))
    s.shape("plume", curve([(-20, -27), (-26, -24), (-38, -32), (-42, -44), (-34, -42), (-24, -36)]), light(plume, 0.1), dark(plume, 0.35))
    s.shape("head", oval(-13, 12, 3.6, 3.8, 8), light(trim, 0.5), dark(trim, 0.2), dark(trim, 0.6), 1)


def felt(s, armour, trim, plume):
    """A light cap with a feather, as archers wear it."""
    s.shape("head", curve([(-16, 30), (-6, 30), (-9, 12), (-13, 0), (-22, 2), (-21, 18)]), light(armour, 0.1), dark(armour, 0.4))
    s.shape("plume", curve([(-14, -18), (-8, -18), (-10, 0), (-20, 16), (-32, 22), (-28, 4)]), "#fff8ea", plume)
    s.shape("head", curve([(-18, 30), (-17, 42), (-8, 53), (4, 56), (16, 51), (22, 40), (23, 32), (8, 35), (-6, 33)]), light(armour, 0.3), dark(armour, 0.25))
    s.shape("head", curve([(-20, 27), (-6, 32), (9, 34), (26, 30), (27, 35), (9, 41), (-7, 39), (-21, 34)]), light(plume, 0.1), dark(plume, 0.35))


def scholar(s, armour, trim, plume):
    """The high cap of a strategist."""
    locks(s)
    s.shape("plume", curve([(-14, -16), (-21, -18), (-28, -42), (-26, -62), (-18, -56), (-16, -38)]), light(armour, 0.3), dark(armour, 0.2))
    s.shape("head", curve([(-15, 38), (-17, 54), (-11, 66), (3, 69), (17, 64), (20, 50), (19, 40), (6, 43)]), light(armour, 0.5), armour)
    for x in (-8, 2, 12):
        s.line("head", [(x, 42), (x - 1, 66)], dark(armour, 0.35), 1.4)
    s.shape("head", curve([(-18, 34), (-6, 38), (8, 40), (21, 36), (22, 42), (8, 46), (-7, 44), (-18, 41)]), light(trim, 0.3), dark(trim, 0.3))


def spear(s, shaft, blade, tassel, length=150, style="spear"):
    """The pole lies along the bone's y axis and is held a third from its lower end."""
    low, high = -length * 0.36, length * 0.64
    s.shape("weapon", [(-2, low), (2, low), (2, high), (-2, high)], light(shaft), dark(shaft))
    for y in (low, high - 4, 12, -14):
        s.shape("weapon", [(-2.8, y), (2.8, y), (2.8, y + 4), (-2.8, y + 4)], GOLD, dark(GOLD), None)
    if tassel:
        s.shape("weapon", curve([(-2, high - 2), (2, high - 2), (7, high - 12), (3, high - 22), (-1, high - 14), (-6, high - 21), (-7, high - 10)]), light(tassel), dark(tassel))
    edge = dark(blade, 0.55)
    if style == "spear":
        s.shape("weapon", [(-3, high), (3, high), (6.5, high + 10), (0, high + 34), (-6.5, high + 10)], "#ffffff", blade, edge)
        s.line("weapon", [(0, high + 3), (0, high + 29)], dark(blade, 0.25), 1)
    elif style == "glaive":
        s.shape("weapon", curve([(-3, high - 2), (4, high - 2), (16, high + 12), (19, high + 28), (10, high + 50), (7, high + 34), (-1, high + 24), (-9, high + 27), (-4, high + 14)]), "#ffffff", blade, edge)
        s.line("weapon", curve([(2, high + 4), (10, high + 18), (11, high + 38)], closed=False), GOLD, 2)
    elif style == "halberd":
        s.shape("weapon", [(-3, high), (3, high), (6, high + 10), (0, high + 36), (-6, high + 10)], "#ffffff", blade, edge)
        s.shape("weapon", curve([(3, high + 5), (9, high + 8), (13, high + 22), (23, high + 26), (24, high + 6), (17, high - 12), (11, high - 10), (10, high - 1), (3, high - 1)]), "#ffffff", blade, edge)


def sword(s, blade, hilt=GOLD, length=58, width=4.5):
    s.shape("weapon", [(-2, -9), (2, -9), (2, 5), (-2, 5)], dark(hilt, 0.5))
    s.shape("weapon", [(-8, 4), (8, 4), (6, 8), (-6, 8)], light(hilt), dark(hilt))
    s.shape("weapon", [(-width, 8), (width, 8), (width * 1.2, length * 0.75), (0, length + 8), (-width * 0.9, length * 0.8)], "#ffffff", blade, dark(blade, 0.55))
    s.line("weapon", [(0, 10), (0, length - 4)], dark(blade, 0.2), 1)


def shield(s, face, trim):
    """A tall shield on the near arm."""
    s.bone("shield", "fore", 0, -10, 26)
    s.shape("shield", curve([(-15, 14), (0, 19), (15, 14), (16, -22), (10, -42), (0, -50), (-10, -42), (-16, -22)]), light(face, 0.2), dark(face, 0.4), INK, 2)
    s.line("shield", curve([(-11, 10), (0, 14), (11, 10), (12, -21), (7, -37), (0, -43), (-7, -37), (-12, -21)]), trim, 2.4)
    s.shape("shield", oval(0, -14, 8, 9, 12), light(trim, 0.5), dark(trim, 0.25))
    for x, y in ((-3, -12), (3, -12)):
        s.shape("shield", oval(x, y, 1.6, 2, 6), INK, INK, None)


def bow(s, wood, trim):
    """Held upright; the arrow lies on it and flies to the right."""
    s.bone("arrow", "weapon", 0, 0, 90, 1, 1, 0)
    s.line("weapon", [(-6, 46), (-6, -46)], "#f6ead0", 1)
    s.shape("weapon", curve([(-7, 48), (-2, 46), (9, 24), (5, 8), (5, -8), (9, -24), (-2, -46), (-7, -48), (3, -24), (0, -8), (0, 8), (3, 24)]), light(wood), dark(wood))
    s.shape("weapon", [(-1, 8), (6, 8), (6, -8), (-1, -8)], trim, dark(trim))
    s.shape("arrow", [(-1, -30), (1, -30), (1, 30), (-1, 30)], "#e9d3a0", "#9a7440", None)
    s.shape("arrow", [(-4, 28), (4, 28), (0, 40)], "#ffffff", STEEL, INK, 1)
    s.shape("arrow", [(0, -24), (5, -30), (5, -37), (0, -31), (-5, -37), (-5, -30)], "#fff4e0", "#c8281e", INK, 0.8)


def quiver(s, leather, trim):
    s.shape("cape", curve([(-16, 8), (-3, 14), (6, -26), (-6, -32)]), light(leather), dark(leather))
    for x in (-13, -9, -5):
        s.line("cape", [(x, 8), (x - 5, 24)], "#e9d3a0", 1.6)
        s.shape("cape", [(x - 6, 18), (x - 2, 19), (x - 4, 28), (x - 8, 27)], "#fff4e0", "#c8281e", INK, 0.8)


def fan(s, trim):
    """A fan of crane feathers."""
    s.shape("weapon", [(-1.8, -9), (1.8, -9), (2.2, 9), (-2.2, 9)], light("#7c3a22"), "#4a2216")
    for turn in (-46, -23, 46, 23, 0):
        lean = turn / 46
        s.shape("weapon", curve([(-2, 8), (2, 8), (lean * 22 + 6, 30 - abs(lean) * 7), (lean * 30, 46 - abs(lean) * 14), (lean * 22 - 6, 30 - abs(lean) * 7)]), "#ffffff", "#cfd8dc", "#50606a", 1.2)
    s.shape("weapon", oval(0, 10, 4, 4, 8), light(trim, 0.5), trim)


def robe(s, cloth, inner, trim):
    """Long cloth down to the feet, in place of armour."""
    s.shape("skirt", curve([(-16, 8), (17, 8), (22, -20), (25, -56), (4, -60), (-24, -58), (-22, -20)]), light(cloth, 0.15), dark(cloth, 0.3))
    s.shape("skirt", curve([(0, 6), (9, 6), (12, -26), (13, -57), (-1, -58), (0, -26)]), light(inner, 0.2), dark(inner, 0.3))
    s.line("skirt", curve([(24, -54), (4, -57.5), (-23, -55.5)], closed=False), trim, 2.4)
    for fold in ([(-10, 2), (-13, -28), (-14, -52)], [(16, 0), (18, -28), (19, -50)]):
        s.line("skirt", curve(fold, closed=False), clear(dark(cloth, 0.6), 0.5), 1.4)
    s.shape("torso", curve([(-17, 0), (-16, 14), (-20, 32), (-17, 44), (-6, 51), (9, 51), (18, 43), (19, 31), (16, 14), (16, 0)]), light(cloth, 0.2), dark(cloth, 0.2))
    s.shape("torso", [(-5, 51), (9, 51), (12, 30), (5, 8), (0, 26)], light(inner, 0.3), dark(inner, 0.1))
    s.line("torso", curve([(-8, 51), (-1, 28), (6, 8)], closed=False), trim, 2.4)
    s.line("torso", curve([(12, 51), (12, 30), (5, 8)], closed=False), trim, 2.4)
    s.shape("torso", [(-17.5, 9), (17, 9), (17.5, 1), (-18, 1)], dark(trim, 0.25), dark(trim, 0.6))
    s.shape("torso", oval(4, 5, 5, 5, 10), "#d8f5e0", "#3f9f6c")


def twins(s):
    for name in ("stand", "walk", "attack", "skill", "beattack", "beskillattack", "die"):
        s.twin(name + "02", name + "01")


def moves(s, attack, skill):
    """What every hero does, facing right ("01") and left ("02"). The blow lands at "hit", the skill at "skillHit"."""
    s.poses("stand01", 1.6, [
        (0, {}), (0.8, {"hips y": -1.2, "torso turn": 1.5, "head turn": -1, "arm turn": 3, "fore turn": -3, "armB turn": 2, "weapon turn": -3,
                        "cape turn": 4, "cape sx": 0.95, "plume turn": -5}), (1.6, {})])
    stride = {"hips y": -2, "torso turn": 5, "cape turn": 16}
    s.poses("walk01", 0.7, [
        (0, {**stride, "leg turn": -30, "shin turn": 8, "legB turn": 30, "shinB turn": 14, "foot turn": 6, "arm turn": 22, "fore turn": -8, "armB turn": -6, "weapon turn": 4, "plume turn": -8}),
        (0.175, {"hips y": 2, "torso turn": 4, "cape turn": 20, "leg turn": 0, "shin turn": 4, "legB turn": -6, "shinB turn": 48, "arm turn": 6, "plume turn": 4}),
        (0.35, {**stride, "leg turn": 26, "shin turn": 14, "legB turn": -32, "shinB turn": 8, "footB turn": 6, "arm turn": -12, "fore turn": -16, "armB turn": 4, "weapon turn": -4, "plume turn": -8}),
        (0.525, {"hips y": 2, "torso turn": 4, "cape turn": 20, "leg turn": -10, "shin turn": 50, "legB turn": -2, "shinB turn": 4, "arm turn": 6, "plume turn": 4}),
        (0.7, {**stride, "leg turn": -30, "shin turn": 8, "legB turn": 30, "shinB turn": 14, "foot turn": 6, "arm turn": 22, "fore turn": -8, "armB turn": -6, "weapon turn": 4, "plume turn": -8})])
    attack(s)
    skill(s)
    for name, share in (("beattack01", 1), ("beskillattack01", 1.6)):
        s.poses(name, 0.3 + 0.15 * share, [
            (0, {}), (0.08, {"body x": -9 * share, "hips y": -3 * share, "torso turn": -14 * share, "head turn": -10, "arm turn": 24, "armB turn": 18, "weapon turn": -14 * share,
                             "cape turn": -12, "plume turn": 30, "leg turn": -8, "legB turn": -14, "shinB turn": 10}),
            (0.18, {"body x": -7 * share, "hips y": -2, "torso turn": -8 * share, "head turn": 4, "weapon turn": -8, "cape turn": 10, "plume turn": -14, "legB turn": -10}),
            (0.3 + 0.15 * share, {})])
    s.poses("die01", 1, [
        (0, {}), (0.15, {"body x": -8, "torso turn": -20, "head turn": -14, "armB turn": -60, "arm turn": 50, "weapon turn": -10}),
        (0.4, {"body x": -12, "hips y": -22, "leg turn": -44, "shin turn": 82, "legB turn": -30, "shinB turn": 76, "torso turn": 6, "head turn": 16, "armB turn": 10, "weapon turn": 20}),
        (0.7, {"body x": -16, "body y": 8, "body turn": -78, "hips y": -12, "leg turn": -14, "shin turn": 30, "legB turn": -6, "shinB turn": 16, "head turn": -8, "armB turn": -70, "arm turn": 60, "weapon turn": 40, "cape turn": 24}),
        (0.85, {"body x": -16, "body y": 8, "body turn": -84, "hips y": -10, "leg turn": -8, "shin turn": 20, "shinB turn": 10, "head turn": -8, "armB turn": -76, "arm turn": 66, "weapon turn": 46, "cape turn": 24}),
        (1, {"body x": -16, "body y": 8, "body turn": -84, "hips y": -10, "leg turn": -8, "shin turn": 20, "shinB turn": 10, "head turn": -8, "armB turn": -76, "arm turn": 66, "weapon turn": 46, "cape turn": 24, "body alpha": 0.1, "ground alpha": 0})])
    twins(s)


LUNGE = {"hips y": -9, "torso turn": 18, "head turn": -10, "leg turn": 34, "shin turn": 6, "legB turn": -40, "shinB turn": 34}


def thrust(s):
    s.poses("attack01", 0.8, [
        (0, {}),
        (0.22, {"body x": -10, "hips y": -6, "torso turn": -10, "leg turn": -8, "legB turn": -22, "shinB turn": 26, "armB turn": 46, "foreB turn": -26, "weapon turn": 64, "arm turn": 20, "fore turn": -30, "cape turn": -8}),
        (0.34, {**LUNGE, "body x": 26, "armB turn": -52, "foreB turn": 46, "weapon turn": 74, "arm turn": -46, "fore turn": 6, "cape turn": 34, "plume turn": -26}),
        (0.5, {**LUNGE, "body x": 28, "armB turn": -50, "foreB turn": 44, "weapon turn": 74, "arm turn": -44, "fore turn": 6, "cape turn": 22, "plume turn": 4}),
        (0.8, {})], [(0.34, "hit")])


def slash(s):
    s.poses("attack01", 0.75, [
        (0, {}),
        (0.22, {"body x": -6, "torso turn": -16, "head turn": 8, "armB turn": -140, "foreB turn": 30, "weapon turn": 85, "arm turn": 20, "leg turn": -14, "legB turn": -16, "shinB turn": 20, "cape turn": -6}),
        (0.34, {**LUNGE, "body x": 24, "armB turn": -46, "foreB turn": 34, "weapon turn": 66, "arm turn": 40, "cape turn": 34, "plume turn": -26}),
        (0.48, {**LUNGE, "body x": 25, "armB turn": -20, "foreB turn": 34, "weapon turn": 74, "arm turn": 44, "cape turn": 20}),
        (0.75, {})], [(0.34, "hit")])


def shoot(s, name="attack01", event="hit", slow=1):
    draw = {"body x": -4, "torso turn": -4, "head turn": 4, "armB turn": -58, "foreB turn": 54, "weapon turn": 2, "legB turn": -16, "shinB turn": 10, "leg turn": 14}
    s.poses(name, 0.85 * slow, [
        (0, {"arrow alpha": 0}),
        (0.18 * slow, {**draw, "arm turn": -84, "fore turn": -16, "arrow alpha": 0}),
        (0.2 * slow, {**draw, "arm turn": -84, "fore turn": -16, "arrow alpha": 1}),
        (0.4 * slow, {**draw, "torso turn": -8, "arm turn": -30, "fore turn": -76, "arrow alpha": 1, "arrow x": -24}),
        (0.42 * slow, {**draw, "arm turn": -20, "fore turn": -76, "arrow alpha": 1, "arrow x": 20}),
        (0.52 * slow, {**draw, "arm turn": -10, "fore turn": -60, "arrow alpha": 0, "arrow x": 260}),
        (0.85 * slow, {"arrow alpha": 0})], [(0.46 * slow, event)])


def wave(s):
    s.poses("attack01", 0.8, [
        (0, {}),
        (0.24, {"torso turn": -10, "head turn": 6, "armB turn": -130, "foreB turn": 30, "weapon turn": 84, "arm turn": 20, "cape turn": -4}),
        (0.38, {"body x": 8, "torso turn": 12, "head turn": -8, "armB turn": -50, "foreB turn": 50, "weapon turn": 60, "arm turn": 40, "cape turn": 18, "plume turn": -18}),
        (0.52, {"body x": 8, "torso turn": 10, "head turn": -8, "armB turn": -40, "foreB turn": 50, "weapon turn": 64, "arm turn": 40, "cape turn": 10}),
        (0.8, {})], [(0.38, "hit")])


def whirl(s):
    """Leaps and brings the weapon down."""
    s.poses("skill01", 1.2, [
        (0, {}),
        (0.3, {"hips y": -10, "leg turn": -26, "shin turn": 30, "legB turn": -26, "shinB turn": 30, "torso turn": -8, "armB turn": -40, "foreB turn": 10, "weapon turn": 20, "arm turn": -20, "cape turn": 14}),
        (0.55, {"body y": 34, "body x": 6, "torso turn": -16, "head turn": 8, "armB turn": -140, "foreB turn": 40, "weapon turn": 70, "arm turn": -60, "leg turn": 20, "shin turn": 40, "legB turn": -30, "shinB turn": 50, "cape turn": 40}),
        (0.7, {**LUNGE, "body x": 26, "hips y": -14, "torso turn": 30, "head turn": -16, "armB turn": -34, "foreB turn": 40, "weapon turn": 78, "arm turn": -40, "legB turn": -52, "shinB turn": 50, "cape turn": 46, "plume turn": -30}),
        (0.95, {**LUNGE, "body x": 26, "hips y": -13, "torso turn": 28, "head turn": -16, "armB turn": -34, "foreB turn": 40, "weapon turn": 76, "arm turn": -40, "legB turn": -52, "shinB turn": 50, "cape turn": 20}),
        (1.2, {})], [(0.7, "skillHit")])


def volley(s):
    shoot(s, "skill01", "skillHit", 1.4)


def conjure(s):
    """Lifts the arms; light gathers and breaks loose."""
    s.poses("skill01", 1.2, [
        (0, {"light alpha": 0, "light sx": 0.2, "light sy": 0.2}),
        (0.4, {"hips y": 3, "torso turn": -6, "armB turn": -120, "foreB turn": 40, "weapon turn": 74, "arm turn": 115, "fore turn": 30, "cape turn": 10, "light alpha": 0.7, "light sx": 0.6, "light sy": 0.6}),
        (0.65, {"hips y": 4, "torso turn": -8, "head turn": -6, "armB turn": -130, "foreB turn": 40, "weapon turn": 82, "arm turn": 125, "fore turn": 30, "cape turn": 16, "light alpha": 1}),
        (0.78, {"body x": 6, "torso turn": 12, "armB turn": -50, "foreB turn": 50, "weapon turn": 50, "arm turn": 60, "fore turn": 0, "cape turn": 24, "light alpha": 0, "light sx": 1.8, "light sy": 1.8}),
        (1.2, {"light alpha": 0})], [(0.74, "skillHit")])


BOOT = "#4a3a34"


def general(name, armour, cloth, trim, weapon, plume="#c8281e", skin=SKIN, beard=None, cape_color=None, woman=False, headgear=helmet, attack=thrust, skill=whirl, long_hair=False, guard=None, back=cape):
    """A hero on foot in armour."""
    s = Skeleton("skeleton/" + name)
    body(s)
    back(s, cape_color or cloth, trim)
    arm(s, "B", dark(cloth, 0.15), dark(armour, 0.1), trim)
    pauldron(s, "B", dark(armour, 0.1), trim)
    leg(s, "B", dark(cloth, 0.25), dark(BOOT, 0.2), dark(trim, 0.2))
    leg(s, "", cloth, BOOT, trim)
    skirt(s, armour, cloth, trim)
    cuirass(s, armour, cloth, trim)
    if long_hair:
        hair(s)
    face(s, skin, beard, woman=woman)
    headgear(s, armour, trim, plume)
    weapon(s)
    hand(s, "B")
    arm(s, "", cloth, armour, trim)
    hand(s, "")
    if guard:
        guard(s)
    pauldron(s, "", armour, trim)
    moves(s, attack, skill)
    s.write()


def strategist(name, cloth, inner, trim, headgear=scholar, beard="short", glow="#8fe6ff"):
    """A hero in a robe who fights with a fan and his wits."""
    s = Skeleton("skeleton/" + name)
    body(s)
    s.bone("light", "torso", 10, 110, 0, 1, 1, 0)
    cape(s, dark(cloth, 0.1), trim)
    arm(s, "B", dark(cloth, 0.1), cloth, trim, sleeve=True)
    leg(s, "B", dark(cloth, 0.25), dark(BOOT, 0.2), dark(trim, 0.2))
    leg(s, "", cloth, BOOT, trim)
    robe(s, cloth, inner, trim)
    hair(s)
    face(s, SKIN, beard)
    headgear(s, cloth, trim, "#c8281e")
    fan(s, trim)
    hand(s, "B")
    arm(s, "", cloth, cloth, trim, sleeve=True)
    hand(s, "")
    for size, color in ((44, glow), (22, "#ffffff")):
        s.glow("light", (0, 0), oval(0, 0, size, size, 14), color + "e0", clear(color))
    moves(s, wave, conjure)
    s.write()


def horse(s, coat, mane, armour, trim):
    """The bones of a horse, its far legs and its trunk; `front` draws the rest over the rider's far side."""
    shadow(s, 80)
    s.bone("body", "-", 0, 0, 0, 0.84, 0.84)
    s.bone("horse", "body", -6, 72)
    for name, x, y in (("hindB", -30, -12), ("foreB_", 40, -14), ("hind", -40, -12), ("fore_", 30, -14)):
        s.bone(name, "horse", x, y)
        s.bone(name + "2", name, 0, -28)
    s.bone("tail", "horse", -56, 12, 10)
    s.bone("neck", "horse", 40, 12)
    s.bone("muzzle", "neck", 32, 44)
    s.shape("tail", curve([(4, 6), (-8, 6), (-18, -14), (-16, -44), (-6, -58), (-4, -34), (3, -14)]), light(mane, 0.15), mane)
    for name, tone in (("hindB", 0.3), ("foreB_", 0.3), ("hind", 0), ("fore_", 0)):
        far = dark(coat, tone)
        s.shape(name, curve([(-11, 12), (11, 12), (8, -10), (5, -29), (-6, -29), (-10, -8)]), far, dark(far, 0.15))
        s.shape(name + "2", curve([(-5, 4), (5, 4), (4, -14), (6, -27), (-5, -27), (-4, -12)]), far, dark(far, 0.25))
        s.shape(name + "2", [(-6, -26), (7, -26), (10, -34), (-7, -34)], dark(mane, 0.2), "#140e0e")
        if name == "foreB_":
            s.shape("horse", curve([(-58, 6), (-50, 24), (-20, 22), (14, 20), (42, 26), (54, 10), (48, -14), (26, -24), (-8, -26), (-44, -24), (-58, -10)]), light(coat, 0.2), dark(coat, 0.3))
    s.shape("neck", curve([(-14, 12), (-6, 34), (14, 56), (32, 60), (30, 44), (16, 26), (12, -14), (-6, -14)]), light(coat, 0.25), dark(coat, 0.15))
    s.shape("neck", curve([(-17, 14), (-12, 38), (8, 62), (24, 70), (18, 56), (2, 40), (-6, 16)]), light(mane, 0.15), mane)
    s.shape("muzzle", curve([(-12, 14), (-2, 19), (12, 8), (27, -10), (26, -20), (14, -20), (2, -8), (-12, -4)]), light(coat, 0.3), coat)
    s.shape("muzzle", [(-8, 14), (-4, 28), (2, 16)], coat, dark(coat, 0.2))
    s.shape("muzzle", curve([(-6, 14), (5, 13), (21, -4), (18, -9), (4, 2), (-7, 5)]), light(armour, 0.35), dark(armour, 0.2))
    s.shape("muzzle", oval(1, 5, 2, 2.4, 8), "#1c1214", "#3b2622", None)
    s.line("muzzle", curve([(25, -16), (16, -12), (-2, -2), (-10, -16)], closed=False), trim, 1.8)
    s.shape("horse", curve([(16, 22), (46, 26), (57, 10), (53, -20), (38, -26), (22, -18)]), light(armour, 0.2), dark(armour, 0.35))
    s.line("horse", curve([(18, 4), (36, 4), (55, 0)], closed=False), trim, 2)
    s.line("horse", curve([(21, -8), (38, -11), (54, -11)], closed=False), dark(armour, 0.5), 1.4)
    s.shape("horse", curve([(-56, 14), (-30, 24), (-22, 4), (-26, -22), (-46, -20), (-60, -4)]), light(armour, 0.15), dark(armour, 0.4))
    s.line("horse", curve([(-58, 0), (-42, -4), (-25, -4)], closed=False), trim, 2)


def rider(name, armour, cloth, trim, coat, mane):
    """A hero on horseback with a lance."""
    s = Skeleton("skeleton/" + name)
    horse(s, coat, mane, armour, trim)
    s.bone("hips", "horse", -6, 26)
    for bone in (("torso", "hips", 0, 4), ("cape", "torso", -9, 44, 14), ("armB", "torso", 16, 40, -16), ("foreB", "armB", 0, -23, -62), ("weapon", "foreB", 0, -24, 84),
                 ("leg", "hips", -4, -2, -48), ("shin", "leg", 0, -30, 52), ("foot", "shin", 0, -30, -6), ("skirt", "hips", 0, 0), ("head", "torso", 4, 50),
                 ("plume", "head", 3, 60), ("arm", "torso", -17, 39, 10), ("fore", "arm", 0, -23, -74)):
        s.bone(*bone)
    cape(s, cloth, trim)
    arm(s, "B", dark(cloth, 0.15), dark(armour, 0.1), trim)
    pauldron(s, "B", dark(armour, 0.1), trim)
    s.shape("horse", curve([(-30, 24), (-6, 27), (18, 24), (20, 0), (8, -10), (-20, -10), (-32, 2)]), light(cloth, 0.1), dark(cloth, 0.35))
    s.shape("skirt", curve([(-17, 8), (17, 8), (24, -8), (14, -16), (-12, -16), (-24, -8)]), light(armour, 0.15), dark(armour, 0.4))
    leg(s, "", cloth, BOOT, trim)
    s.shape("leg", curve([(-13, 6), (6, 10), (14, -2), (10, -22), (-12, -22)]), light(armour, 0.2), dark(armour, 0.35))
    s.line("leg", [(-12, -8), (12, -8)], trim, 1.8)
    cuirass(s, armour, cloth, trim)
    face(s, SKIN, "short")
    helmet(s, armour, trim, "#c8281e")
    spear(s, "#7c2f22", STEEL, "#d23a2a", 160)
    hand(s, "B")
    arm(s, "", cloth, armour, trim)
    hand(s, "")
    pauldron(s, "", armour, trim)
    s.poses("stand01", 1.8, [
        (0, {}), (0.9, {"horse y": -1.2, "neck turn": 4, "muzzle turn": 3, "tail turn": 12, "torso turn": 1.5, "head turn": -1, "weapon turn": -2, "cape turn": 4, "plume turn": -5}), (1.8, {})])
    stretched = {"hind turn": 36, "hind2 turn": 10, "hindB turn": 44, "hindB2 turn": 6, "fore_ turn": -44, "fore_2 turn": 6, "foreB_ turn": -34, "foreB_2 turn": 4,
                 "horse turn": -3, "neck turn": 8, "tail turn": 40, "cape turn": 30, "torso turn": 8, "plume turn": -12}
    gathered = {"hind turn": -36, "hind2 turn": 30, "hindB turn": -28, "hindB2 turn": 26, "fore_ turn": 26, "fore_2 turn": 60, "foreB_ turn": 18, "foreB_2 turn": 70,
                "horse turn": 3, "horse y": 9, "neck turn": -6, "tail turn": 54, "cape turn": 22, "torso turn": 3, "plume turn": 8}
    s.poses("walk01", 0.56, [(0, stretched), (0.28, gathered), (0.56, stretched)])
    rear = {"horse turn": -26, "horse x": -8, "horse y": 12, "hind turn": 22, "hindB turn": 26, "fore_ turn": -50, "fore_2 turn": 70, "foreB_ turn": -70, "foreB_2 turn": 80, "neck turn": 8, "tail turn": 30, "torso turn": 16}
    charge = {"body x": 34, "horse turn": 4, "hind turn": 34, "hindB turn": 40, "fore_ turn": -30, "foreB_ turn": -20, "neck turn": 10, "tail turn": 46, "torso turn": 20, "head turn": -14,
              "armB turn": -40, "foreB turn": 40, "weapon turn": 66, "cape turn": 40, "plume turn": -24}
    s.poses("attack01", 0.85, [
        (0, {}), (0.24, {"body x": -12, "horse turn": -8, "fore_ turn": -30, "fore_2 turn": 50, "torso turn": -6, "armB turn": 30, "foreB turn": -20, "weapon turn": 70, "cape turn": -6}),
        (0.38, charge), (0.55, {**charge, "cape turn": 20, "tail turn": 20}), (0.85, {})], [(0.38, "hit")])
    s.poses("skill01", 1.2, [
        (0, {}), (0.35, {**rear, "armB turn": -60, "weapon turn": 0}), (0.58, {**rear, "horse turn": -32, "armB turn": -140, "foreB turn": 40, "weapon turn": 70, "cape turn": -20}),
        (0.72, {**charge, "body x": 44}), (0.95, {**charge, "body x": 44, "cape turn": 20}), (1.2, {})], [(0.72, "skillHit")])
    for hurt, share in (("beattack01", 1), ("beskillattack01", 1.6)):
        s.poses(hurt, 0.3 + 0.15 * share, [
            (0, {}), (0.1, {"body x": -9 * share, "horse turn": -7 * share, "fore_ turn": -20, "fore_2 turn": 40, "neck turn": -14, "torso turn": -8 * share, "head turn": -8, "arm turn": 24, "weapon turn": -12 * share, "plume turn": 30}),
            (0.2, {"body x": -6 * share, "torso turn": -4, "cape turn": 10}), (0.3 + 0.15 * share, {})])
    fallen = {"horse y": -34, "horse turn": 8, "hind turn": -70, "hind2 turn": 110, "hindB turn": -60, "hindB2 turn": 110, "fore_ turn": -60, "fore_2 turn": 130, "foreB_ turn": -50, "foreB_2 turn": 120,
              "neck turn": 46, "muzzle turn": 10, "torso turn": 34, "head turn": 20, "armB turn": 30, "weapon turn": 70, "tail turn": -10}
    s.poses("die01", 1, [(0, {}), (0.2, {**rear, "torso turn": -16, "arm turn": 50}), (0.55, fallen), (0.8, fallen), (1, {**fallen, "body alpha": 0.1, "ground alpha": 0})])
    twins(s)
    s.write()


if __name__ == "__main__":
    general("zhaoyun", "#c9d3dc", "#3f6fa8", GOLD, lambda s: spear(s, "#7c2f22", STEEL, "#d23a2a"), cape_color="#e9eef2")
    general("guanyu", "#3f7f4c", "#2e6b45", GOLD, lambda s: spear(s, "#5a3424", STEEL, "#d23a2a", 150, "glaive"), skin="#c9694a", beard="long",
            plume="#2e8a4e", headgear=scarf, attack=slash)
    general("zhangliao", "#46587c", "#7a2230", "#c99b4a", lambda s: spear(s, "#3a2a2a", STEEL, "#3f6fd0", 150, "glaive"), beard="short", headgear=horns, attack=slash)
    general("taishici", "#b9763a", "#3d5f46", "#e0b45a", lambda s: spear(s, "#5a3424", STEEL, "#e0a030", 140, "halberd"), beard="full", plume="#e08a2a", cape_color="#3d6f4a")
    general("ganning", "#7a4a9a", "#b8402e", GOLD, lambda s: sword(s, STEEL, GOLD, 66, 7), skin="#dda878", beard="short", plume="#c8402e", headgear=bandana, attack=slash)
    general("lvqiling", "#c23a4e", "#7a2a5a", GOLD, lambda s: spear(s, "#6a2a2a", STEEL, "#f0a0b8", 146, "halberd"), plume="#c8502e", woman=True, headgear=pheasant, long_hair=True)
    general("zhouyu", "#c8402e", "#f0e6d8", GOLD, lambda s: sword(s, STEEL, GOLD, 64), plume="#f0e6d8", cape_color="#b02a24", headgear=crown, long_hair=True, attack=slash)
    general("heroModelMatrixBuBing", "#8f6a4a", "#8a2f26", "#c99b4a", lambda s: sword(s, STEEL, "#c99b4a", 54, 5.5), beard="short", attack=slash,
            guard=lambda s: shield(s, "#a83226", "#d9a441"))
    general("heroModelMatrixGongBing", "#5f7f5a", "#3d5a44", "#c99b4a", lambda s: bow(s, "#8a4a26", "#d9a441"), plume="#c8603a", headgear=felt, attack=shoot, skill=volley,
            back=lambda s, cloth, trim: quiver(s, "#7a4a2e", trim))
    strategist("heroModelMatrixMouShi", "#5b7fb8", "#f2ead8", GOLD)
    strategist("simayi", "#3a3f5e", "#b9c2d8", "#c9a24a", crown, "long", "#c08fff")
    general("dongzhuo", "#4a3a44", "#6a2436", GOLD, lambda s: sword(s, STEEL, GOLD, 62, 8), skin="#dda878", beard="full", plume="#8a2030", headgear=horns, attack=slash,
            cape_color="#5a1e2e")
    general("yuanshao", "#c99b2e", "#8a5a1e", "#f0d890", lambda s: bow(s, "#7a3a1e", GOLD), plume="#e8c040", beard="short", headgear=crown, attack=shoot, skill=volley,
            back=lambda s, cloth, trim: quiver(s, "#7a4a2e", trim))
    rider("heroModelMatrixQiBing", "#a8484a", "#5a2a34", GOLD, "#8a5a3c", "#2e1c18")
