#!/usr/bin/env python3
"""Writes what marches over the maps: small figures of few shapes, seen from eight sides. Run from the repo's root.

Sides: 1 comes down the map, 3 goes right, 5 up, 7 left, the even ones lie between. The middle of a figure is its origin."""
import math

from draw import INK, Skeleton, clear, curve, dark, light, mix, oval

GOLD, STEEL, SKIN, WOOD = "#d9a441", "#c3ccd6", "#f0c49a", "#8a5a36"
LEAN = {2: 7, 3: 0, 4: -7}
SHOWN = {1: "front", 2: "side", 3: "side", 4: "side", 5: "back"}


class Army(Skeleton):
    """Draws a side, a front and a back; each animation shows one of them."""

    def __init__(self, name, views=("side", "front", "back")):
        super().__init__(name)
        self.views = views
        self.bone("unit", "-", 0, -26)
        for view in views:
            self.bone(view, "unit", 0, 0, 0, 1, 1, 1 if view == "side" else 0)

    def sides(self, name, seconds, keys, suffix="", sides=SHOWN):
        """The animation for all eight sides; keys of a view that isn't shown do no harm."""
        for side, view in sides.items():
            view = view if view in self.views else "side"
            own = {"%s alpha step" % v: [(0, 1 if v == view else 0)] for v in self.views}
            if LEAN.get(side):
                own["side turn step"] = [(0, LEAN[side])]
            elif view == "side" and side != 3:
                own["side sx step"] = [(0, 0.72)]
            self.animation("%s0%d%s" % (name, side, suffix), seconds, {**own, **keys})
        for left, right in ((6, 4), (7, 3), (8, 2)):
            self.twin("%s0%d%s" % (name, left, suffix), "%s0%d%s" % (name, right, suffix))


def part(s, bone, points, color, edge=INK, width=1.2):
    s.shape(bone, points, light(color, 0.2), dark(color, 0.25), edge, width)


def soldier(s, bone, armour, cloth, back=False):
    """Cape, body, head and helmet of a small man whose belt is the bone's place."""
    if not back:
        part(s, bone, [(-6, 14), (4, 15), (2, -6), (-14, -10)], cloth)
    part(s, bone, [(-6, 15), (6, 15), (8, 6), (6, -3), (-6, -3), (-8, 6)], armour)
    s.line(bone, [(-6, 1), (6, 1)], GOLD, 1.6)
    part(s, bone, oval(1 if not back else 0, 20, 6.5, 6.5, 9), SKIN if not back else armour)
    part(s, bone, [(-8, 20), (-7, 27), (0, 34), (8, 27), (9, 21), (0, 23)], mix(armour, GOLD, 0.4))
    s.line(bone, [(0, 33), (-4, 38), (-10, 35)], "#d8382a", 3.4)
    if back:
        part(s, bone, [(-7, 15), (7, 15), (11, -12), (-11, -12)], cloth)


def lance(s, bone, color="#d8382a"):
    s.line(bone, [(0, -16), (0, 34)], WOOD, 2.2)
    part(s, bone, [(-2.6, 33), (2.6, 33), (0, 45)], STEEL, INK, 0.8)
    part(s, bone, [(0, 33), (12, 29), (0, 24)], color, INK, 0.8)


def horse_side(s, coat, mane, armour, at=(0, 0)):
    s.bone("horse", "side", at[0], at[1] + 24)
    for name, x, tone in (("hindB", -11, 0.35), ("foreB", 17, 0.35), ("hind", -15, 0.1), ("fore", 13, 0.1)):
        s.bone(name, "horse", x, -5)
        s.line(name, [(0, 4), (1, -8), (0, -19)], dark(coat, tone + 0.2), 5.4)
    s.line("horse", curve([(-18, 5), (-26, 0), (-28, -13)], closed=False), mane, 5)
    part(s, "horse", curve([(-20, 6), (-6, 7), (8, 6), (16, 15), (22, 25), (26, 24), (35, 14), (32, 10), (25, 13), (22, 2), (16, -8), (-4, -8), (-18, -7)]), coat)
    s.line("horse", curve([(9, 9), (15, 20), (21, 26)], closed=False), mane, 4)
    part(s, "horse", [(-11, 8), (7, 8), (9, -7), (-12, -7)], armour, INK, 1)


def horse_ahead(s, view, coat, mane, armour):
    """A horse from the front or from behind."""
    bone = view + "Horse"
    s.bone(bone, view, 0, 24)
    for side in (-1, 1):
        leg = bone + ("L" if side < 0 else "R")
        s.bone(leg, bone, side * 6, -4)
        s.line(leg, [(0, 2), (0, -20)], dark(coat, 0.3), 6)
    part(s, bone, oval(0, 0, 12, 12, 12), coat)
    if view == "back":
        s.line(bone, [(0, 6), (1, -8), (0, -18)], mane, 6)


def rider(s, armour, cloth, coat, mane, carried=lance, ground=(0, 0)):
    horse_side(s, coat, mane, armour, ground)
    s.bone("rider", "horse", -2, 12)
    s.bone("pole", "rider", 9, 4, 8)
    carried(s, "pole")
    soldier(s, "rider", armour, cloth)
    s.line("rider", [(-2, 10), (8, 4)], dark(armour, 0.1), 5)
    s.line("rider", [(1, -2), (5, -10), (3, -16)], dark(cloth, 0.2), 5)
    for view in ("front", "back"):
        horse_ahead(s, view, coat, mane, armour)
        s.bone(view + "Rider", view + "Horse", 0, 14)
        s.bone(view + "Pole", view + "Rider", 12, 2, 5)
        carried(s, view + "Pole")
        soldier(s, view + "Rider", armour, cloth, view == "back")
        if view == "front":
            part(s, "frontHorse", curve([(-5, 17), (5, 17), (6, 4), (3, -6), (-3, -6), (-6, 4)]), light(coat, 0.15))


def gallop(bob=3):
    keys = {"horse y": [(0, 0), (0.14, bob), (0.28, 0)], "horse turn": [(0, 3), (0.14, -3), (0.28, 3)], "rider turn": [(0, -2), (0.14, 4), (0.28, -2)]}
    for leg, first in (("hind", 34), ("hindB", 24), ("fore", -34), ("foreB", -24)):
        keys[leg + " turn"] = [(0, first), (0.14, -first), (0.28, first)]
    for view in ("front", "back"):
        keys[view + "Horse y"] = [(0, 0), (0.14, bob), (0.28, 0)]
        for leg, up in (("L", 0.75), ("R", 1)):
            keys[view + "Horse" + leg + " sy"] = [(0, up), (0.14, 1.75 - up), (0.28, up)]
    return keys


def strike():
    keys = {"pole turn": [(0, 0), (0.2, 60), (0.32, 84), (0.5, 84), (0.8, 0)], "pole x": [(0, 0), (0.2, -8), (0.32, 14), (0.5, 14), (0.8, 0)], "horse x": [(0, 0), (0.2, -4), (0.32, 6), (0.5, 6), (0.8, 0)],
            "horse turn": [(0, 0), (0.2, -14), (0.32, 4), (0.8, 0)], "fore turn": [(0, 0), (0.2, -50), (0.32, -10), (0.8, 0)], "foreB turn": [(0, 0), (0.2, -60), (0.32, -20), (0.8, 0)]}
    for view, way in (("front", 160), ("back", -20)):
        keys[view + "Pole turn"] = [(0, 0), (0.2, way * 0.6), (0.32, way), (0.5, way), (0.8, 0)]
        keys[view + "Horse y"] = [(0, 0), (0.2, 5), (0.32, 0), (0.8, 0)]
    return keys


def wheel(s, bone, radius):
    part(s, bone, oval(0, 0, radius, radius, 14), WOOD, INK, 1.4)
    part(s, bone, oval(0, 0, radius * 0.7, radius * 0.7, 12), "#e2cfa2", None)
    for i in range(3):
        a = math.pi * i / 3
        s.line(bone, [(radius * 0.75 * math.cos(a), radius * 0.75 * math.sin(a)), (-radius * 0.75 * math.cos(a), -radius * 0.75 * math.sin(a))], dark(WOOD, 0.3), 2.2)


def rolling(seconds, *wheels):
    return {**{name + " turn linear": [(0, 0), (seconds, 360)] for name in wheels}, "cart y": [(0, 0), (seconds / 2, 1.6), (seconds, 0)]}


def banner(s, bone):
    s.line(bone, [(0, -16), (0, 54)], WOOD, 2.6)
    part(s, bone, curve([(1, 52), (14, 50), (30, 53), (26, 42), (30, 30), (14, 27), (1, 29)]), "#d8382a")
    s.line(bone, [(9, 46), (19, 46), (14, 46), (14, 34), (8, 40), (20, 40)], "#ffe08a", 2)


def footman(s, view, name, x, armour, cloth):
    s.bone(name, view, x, 16)
    for leg, side in (("L", -3), ("R", 3)):
        s.bone(name + leg, name, side, -2)
        s.line(name + leg, [(0, 2), (0, -13)], dark(cloth, 0.4), 5)
    s.line(name, [(9, -12), (9, 32)], WOOD, 2)
    part(s, name, [(6.6, 31), (11.4, 31), (9, 41)], STEEL, INK, 0.8)
    soldier(s, name, armour, cloth, view == "back")


def marching(names):
    keys = {}
    for i, name in enumerate(names):
        keys[name + " y"] = [(0, i % 2 * 2), (0.14, 2 - i % 2 * 2), (0.28, i % 2 * 2)]
        for leg, first in (("L", 26), ("R", -26)):
            keys[name + leg + " turn"] = [(0, first), (0.14, -first), (0.28, first)]
    return keys


if __name__ == "__main__":
    s = Army("gvgskeleton/GVGSoldierQiBing")
    rider(s, "#a8583a", "#b8302a", "#8a5a3c", "#2e1c18")
    s.sides("walk", 0.28, gallop())
    s.sides("attack", 0.8, strike())
    s.write()

    s = Army("gvgskeleton/BigMapMarchFief")
    names = []
    for view, places in (("side", (-34, -20)), ("front", (-24, 24)), ("back", (-24, 24))):
        for x in places:
            names.append("%s%d" % (view, len(names)))
            footman(s, view, names[-1], x, "#5a7a9a", "#3f5f8a")
    rider(s, "#c99b4a", "#b8302a", "#e8e0d4", "#9a8a7a", banner, (16, 0))
    s.sides("walk", 0.28, {**gallop(2), **marching(names)})
    s.write()

    s = Army("gvgskeleton/GVGSoldierGongCheng", ("side",))
    s.bone("cart", "side", 0, 0)
    s.bone("beam", "cart", 4, 34, -8)
    s.line("beam", [(26, -9), (-34, 12)], WOOD, 5)
    part(s, "beam", oval(28, -10, 9, 9, 10), "#8a8f98")
    part(s, "beam", oval(-35, 14, 6, 6, 10), "#6a6058")
    part(s, "cart", [(-30, 10), (30, 10), (30, 17), (-30, 17)], WOOD)
    for x in (-6, 14):
        s.line("cart", [(x, 14), (4, 38)], dark(WOOD, 0.2), 5)
    part(s, "cart", [(-30, 17), (-14, 17), (-14, 25), (-28, 25)], "#b8302a")
    for name, x in (("wheelB", -20), ("wheel", 20)):
        s.bone(name, "cart", x, 10)
        wheel(s, name, 11)
    s.sides("walk", 1, rolling(1, "wheelB", "wheel"))
    s.sides("attack", 1.4, {"beam turn": [(0, 0), (0.5, -22), (0.7, 66), (0.85, 58), (1.4, 0)], "cart x": [(0, 0), (0.7, 0), (0.76, -5), (1.1, 0)]})
    s.write()

    s = Army("gvgskeleton/GVGSoldierZiZhongYing", ("side",))
    s.bone("cart", "side", -12, 0)
    ox = "#7a5a48"
    for name, x in (("hindB", 25), ("foreB", 42), ("hind", 22), ("fore", 39)):
        s.bone(name, "side", x, 14)
        s.line(name, [(0, 2), (0, -13)], dark(ox, 0.4 if name.endswith("B") else 0.2), 6)
    part(s, "side", curve([(16, 26), (30, 29), (42, 30), (50, 32), (58, 22), (54, 16), (46, 14), (34, 11), (18, 13)]), ox)
    s.line("side", curve([(48, 31), (52, 39), (58, 38)], closed=False), "#f0e6d0", 3)
    s.line("side", [(0, 16), (34, 20)], WOOD, 3)
    part(s, "cart", [(-28, 12), (24, 12), (26, 22), (-30, 22)], WOOD)
    for x, y in ((-18, 28), (0, 29), (15, 27), (-9, 39), (7, 39)):
        part(s, "cart", oval(x, y, 11, 8, 10), "#e0c48a")
        s.line("cart", [(x - 3, y + 6), (x + 3, y + 6)], "#b8302a", 2)
    for name, x in (("wheelB", -16), ("wheel", 12)):
        s.bone(name, "cart", x, 10)
        wheel(s, name, 11)
    steps = {leg + " turn": [(0, first), (0.5, -first), (1, first)] for leg, first in (("hind", 20), ("foreB", 20), ("fore", -20), ("hindB", -20))}
    s.sides("walk", 1, {**rolling(1, "wheelB", "wheel"), **steps})
    s.sides("attack", 1, {"cart turn": [(0, 0), (0.2, -5), (0.4, 4), (0.6, -2), (1, 0)]})
    s.write()

    s = Army("effect_plist/goldMine_Worker_Skeleton", ("side",))  # "_k": with empty baskets; drawn twice as large as it is shown
    s.bone("man", "side", 0, 0, 0, 2, 2)
    s.bone("body", "man", 0, 20)
    for leg, side in (("L", -3), ("R", 3)):
        s.bone("leg" + leg, "body", side, -1)
        s.line("leg" + leg, [(0, 2), (0, -17)], "#4a3a34", 6)
        s.line("leg" + leg, [(-1, -18), (5, -18)], INK, 4)
    part(s, "body", [(-7, 17), (7, 17), (9, 2), (8, -4), (-8, -4), (-9, 2)], "#6a8aa8")
    s.line("body", [(-8, 2), (8, 2)], "#c8402e", 3)
    part(s, "body", oval(2, 23, 7, 7, 10), SKIN)
    s.shape("body", oval(5, 24, 1.1, 1.5, 6), INK, INK, None)
    part(s, "body", [(-13, 27), (0, 37), (16, 27), (2, 29)], "#e0c070")
    s.bone("yoke", "body", 0, 16)
    s.line("yoke", curve([(-32, -3), (0, 2), (32, -3)], closed=False), WOOD, 3)
    for name, x in (("basket", -30), ("basketB", 30)):
        s.bone(name, "yoke", x, -2)
        s.line(name, [(0, 0), (-7, -15)], dark(WOOD, 0.2), 1.2)
        s.line(name, [(0, 0), (7, -15)], dark(WOOD, 0.2), 1.2)
        s.bone(name + "Gold", name, 0, -15)
        for gx, gy in ((-4, 2), (4, 2), (0, 5)):
            part(s, name + "Gold", oval(gx, gy, 4.4, 3.4, 8), "#ffc23a", INK, 1)
        part(s, name, [(-10, -14), (10, -14), (7, -25), (-7, -25)], "#b8864a")
    step = {"legL turn": [(0, 28), (0.3, -28), (0.6, 28)], "legR turn": [(0, -28), (0.3, 28), (0.6, -28)], "body y": [(0, 0), (0.15, 2), (0.3, 0), (0.45, 2), (0.6, 0)],
            "basket turn": [(0, 8), (0.3, -8), (0.6, 8)], "basketB turn": [(0, 8), (0.3, -8), (0.6, 8)]}
    s.sides("walk", 0.6, step)
    s.sides("walk", 0.6, {**step, "basketGold alpha step": [(0, 0)], "basketBGold alpha step": [(0, 0)]}, "_k")
    s.write()
