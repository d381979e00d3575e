#!/usr/bin/env python3
"""The tiles of the gold mine's maps: land, frames, mines, bases and camps. Run from the repo's root.

A tile is a diamond of 240 x 120 at the foot of its picture; what stands on it reaches up from there."""
import random

from city import Slant
from field import rock, tent
from kit import *
from sheets import pack
from war import stakes

W, H = 240, 120
LANDS = {1: "#a9c26c", 2: "#c9c293", 3: "#d8b487"}  # one country's, between them, the other's
BLUE, CRIMSON, THIEF = "#3f7fb0", "#c8452f", "#5a4a58"


class Ground(Slant):
    """Draws on a tile: x and y go from -69 to 69, as everywhere x to the right and down, y to the left and down."""

    def at(self, x, y, z=0):
        return self.x + (x - y) * 0.866, self.y + (x + y) * 0.433 - z * 0.92


def tile(high=0, seed=0, width=W):
    p = Pic(width, H + high)
    return p, Ground(p, width / 2, p.h - H / 2, seed)


def diamond(p, inset=0.0, width=W):
    """Its edge; a little more than the tile, so that no gap is seen between two."""
    x, y, w, h = width / 2, p.h - H * width / W / 2, width / 2 - inset * 2, H * width / W / 2 - inset
    return "M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x, y - h, x + w, y, x, y + h, x - w, y)


def tuft(p, x, y, s, color):
    for dx in (-3, 0, 3):
        p.line("M%g,%g Q%g,%g %g,%g" % (x, y, x + dx * 0.3 * s, y - 4 * s, x + dx * s, y - 7 * s), color, 1.3 * s)


def land(side, kind):
    """Open land in three kinds, then woods and rocks, where nobody can build."""
    p, s = tile(seed="land%s%s" % (side, kind))
    r, color = s.r, LANDS[side]
    p.shape(diamond(p, -1.2), color, color, None)
    p.clip(diamond(p, -1.2))
    for _ in range(7):
        x, y = s.at(r.uniform(-40, 40), r.uniform(-40, 40))
        p.circle(x, y, r.uniform(16, 40), (light(color, 0.25) if r.random() < .5 else dark(color, 0.14)) + "@26", color + "@6", None, ry=r.uniform(7, 14))
    p.done()
    p.shape(diamond(p), None, None, dark(color, 0.3) + "@30", 1)
    for _ in range(4 if kind < 3 else 2):
        x, y = s.at(r.uniform(-50, 50), r.uniform(-50, 50))
        tuft(p, x, y, r.uniform(.8, 1.2), dark(color, 0.3) + "@80")
    if side == 3 or kind == 2:
        for _ in range(3):
            x, y = s.at(r.uniform(-48, 48), r.uniform(-48, 48))
            p.circle(x, y, r.uniform(2, 4), light(color, 0.3), dark(color, 0.3), None, ry=2)
    if kind == 3:
        for x, y, z in ((-26, -26, .9), (22, -20, 1), (-14, 16, 1.1), (30, 24, .9)):
            s.tree(x + r.uniform(-6, 6), y + r.uniform(-6, 6), z, {1: "dark", 2: "leaf", 3: "gold"}[side])
    if kind == 4:
        for x, y, z in ((-10, -16, 25), (22, 14, 17)):
            rock(p, r, *s.at(x, y), z, mix("#b5a78c", color, 0.25))
        s.tree(-22, 30, .9, {1: "leaf", 2: "dark", 3: "peach"}[side])
    return p


def frame(color, bold):
    """Around a point: who holds it."""
    p, _ = tile()
    p.shape(diamond(p, 7), color + "@%d" % (14 if bold else 8), color + "@%d" % (26 if bold else 14), None)
    p.shape(diamond(p, 7), None, None, INK + "@50", 6)
    p.shape(diamond(p, 7), None, None, color, 3.4 if bold else 2.2)
    return p


def touched():
    p, _ = tile()
    p.shape(diamond(p, 4), "#fff3c0@40", "#fff3c0@20", None)
    for color, width in ((INK, 8), ("#ffe07a", 5)):
        p.line("M92,16 L120,4 L148,16 M212,46 L234,60 L212,74 M148,104 L120,116 L92,104 M28,74 L6,60 L28,46", color, width)
    return p


def collect():
    """Where gold can be dug: turned earth with nuggets."""
    p, s = tile(seed="collect")
    p.shape(diamond(p, 10), "#a87c48@70", "#8f6638@70", None)
    for i in range(-2, 3):
        s.line([(i * 20 - 4, -44), (i * 20 + 4, 44)], "#6f4a28@55", 4)
    for _ in range(11):
        x, y = s.at(s.r.uniform(-44, 44), s.r.uniform(-44, 44))
        p.circle(x, y, 3.4, "#fff0a0", "#d8941a", "#6f4a18", 0.9, ry=2.6)
    return p


def yard():
    p, s = tile(seed="yard")
    p.shape(diamond(p, -1.2), "#d9c7a0", "#cdb98e", None)
    for i in range(-2, 3):
        s.line([(i * 27, -68), (i * 27, 68)], "#a88f62@50", 1)
        s.line([(-68, i * 27), (68, i * 27)], "#a88f62@50", 1)
    return p


def nugget(p, x, y, s, seed=0):
    """Gold in the rock."""
    p.glow(x, y - 5 * s, 20 * s, "#ffd24a", 0.5)
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - 8 * s, y, x - 6 * s, y - 11 * s, x + 1 * s, y - 16 * s, x + 8 * s, y - 8 * s, x + 7 * s, y + 1 * s), "#fff2a0", "#d8901a", INK, 1.2)
    p.shape("M%g,%g L%g,%g L%g,%gZ" % (x + 1 * s, y - 16 * s, x + 8 * s, y - 8 * s, x + 1 * s, y - 3 * s), "#e8a52a@80", "#b8741a@80", None)


def mine(level):
    """A rock with veins of gold and a gallery; from level 3 on it lies on four tiles."""
    wide = level > 2
    width, k = (2 * W, 1.95) if wide else (W, 1)
    high = (70, 80, 110, 130, 150)[level - 1]
    p = Pic(width, (H if not wide else 120) + high)
    x, y = width / 2, p.h - 60
    r = random.Random("mine%d" % level)
    p.circle(x + 8 * k, y + 10 * k, 92 * k, "#20301c@50", "#20301c@10", None, ry=34 * k)
    stone = ("#a89a84", "#a59478", "#a08a6a", "#9a8068", "#8f7468")[level - 1]
    top = (high + 42) / k
    peaks = [(-58, 0, 44, .62), (54, -2, 46, .58), (-20, -8, 60, .86), (24, -6, 56, 1), (-38, 12, 40, .42), (40, 14, 42, .4), (2, 16, 50, .5)]
    for dx, dy, w, h in peaks:
        a, b, h = x + dx * k, y + dy * k + 6 * k, top * h * k
        w *= k
        lean = r.uniform(-.14, .14) * w
        p.shape("M%g,%g L%g,%g L%g,%g L%g,%g L%g,%g L%g,%g Q%g,%g %g,%gZ" %
                (a - w, b, a - w * .72, b - h * .5, a - w * .26 + lean, b - h * .94, a + w * .1 + lean, b - h, a + w * .55, b - h * .62, a + w, b, a, b + w * .22, a - w, b),
                light(stone, 0.24), dark(stone, 0.22), INK, 1.8)
        p.shape("M%g,%g L%g,%g L%g,%g L%g,%g L%g,%gZ" % (a + w * .1 + lean, b - h, a + w * .55, b - h * .62, a + w, b, a + w * .2, b + w * .14, a + w * .05, b - h * .5),
                dark(stone, 0.25) + "@70", dark(stone, 0.4) + "@60", None)
        p.line("M%g,%g L%g,%g L%g,%g" % (a - w * .26 + lean, b - h * .94, a - w * .3, b - h * .5, a - w * .12, b - h * .2), dark(stone, 0.3) + "@70", 1.4)
    for _ in range(2 + 3 * level):  # veins
        a, b = x + r.uniform(-56, 56) * k, y - r.uniform(0, top * .62) * k
        if b > y - (1 - abs(a - x) / (74 * k)) * top * .86 * k:
            nugget(p, a, b, r.uniform(.55, .95) * (1.35 if wide else .9))
    a, b = x - 4 * k, y + 22 * k  # the gallery with its beams
    s = 1.25 if wide else .95
    p.shape("M%g,%g L%g,%g Q%g,%g %g,%g L%g,%gZ" % (a - 19 * s, b, a - 18 * s, b - 27 * s, a, b - 44 * s, a + 18 * s, b - 27 * s, a + 19 * s, b), "#3a2418", "#140c08", INK, 2)
    for d in ("M%g,%g L%g,%g" % (a - 20 * s, b + 1, a - 18 * s, b - 32 * s), "M%g,%g L%g,%g" % (a + 20 * s, b + 1, a + 18 * s, b - 32 * s), "M%g,%g L%g,%g" % (a - 26 * s, b - 33 * s, a + 26 * s, b - 33 * s)):
        p.line(d, INK, 8 * s)
        p.line(d, "#b9854c", 5.4 * s)
    p.glow(a, b - 14 * s, 17 * s, "#ffb84a", 0.5)
    return p


def cart():
    """Before a large mine: what came out of it."""
    p, s = tile(seed="cart")
    for k in (-12, 12):
        s.line([(-60, k), (30, k)], "#6b4a30", 4)
        s.line([(-60, k), (30, k)], "#b5b0a8", 1.6)
    s.box(-16, -15, 18, 15, 7, 24, "#8a5f3c")
    for x, y, z in ((-8, -6, 26), (6, -8, 26), (0, 4, 27), (12, 6, 25), (-6, 8, 25), (2, -2, 32)):
        nugget(p, *s.at(x, y, z), .7)
    for x, y in ((-10, 16), (12, 16)):
        p.circle(*s.at(x, y, 5), 6, "#8f887c", "#4b4640", INK, 1.4)
    for x, y, z in ((40, -26, 1), (50, -14, .8), (44, 20, .9)):
        nugget(p, *s.at(x, y), z)
    return p


def altar():
    p, s = tile(10, "altar")
    for i, size in enumerate((52, 42, 32)):
        s.box(-size, -size, size, size, i * 5, i * 5 + 5, mix("#c9bda4", JADE, 0.14 * i))
    p.circle(*s.at(0, 0, 15), 26, None, None, GOLD, 2, ry=13)
    p.circle(*s.at(0, 0, 15), 17, "#e9f5ec@70", "#9fd0c0@60", GOLD, 1.4, ry=8.5)
    return p


def base():
    """A player's fort: a hall behind a palisade."""
    p, s = tile(44, "base")
    p.circle(120, p.h - 56, 92, "#20301c@40", "#20301c@10", None, ry=42)
    s.box(-54, -54, 54, 54, 0, 6, "#c3b497")
    stakes(s, -52, -52, 52, -52, 20)
    stakes(s, -52, -52, -52, 52, 20)
    s.house(-26, -30, 30, 26)
    s.walls(-14, -18, 34, 22, 6, 24, "#c9885c")
    s.roof(-14, -18, 34, 22, 30, 26, "#4f6f78", 9)
    stakes(s, 52, -52, 52, 52, 17)
    stakes(s, -52, 52, -16, 52, 17)
    stakes(s, 16, 52, 52, 52, 17)
    s.flag(-46, 44, 6, 50, CRIMSON)
    return p


def camp(color, word, tents, strong):
    p, s = tile(56, "camp" + word + color)
    p.circle(120, p.h - 56, 96, "#20301c@44", "#20301c@10", None, ry=44)
    s.face([(-58, -58), (58, -58), (58, 58), (-58, 58)], "#cdb78a", "#b89d6c", INK, 1.2)
    stakes(s, -58, -58, 58, -58, 26 if strong else 18)
    stakes(s, -58, -58, -58, 58, 26 if strong else 18)
    for x, y, size, name in tents:
        a, b = s.at(x, y)
        p.moved(a, b, size)
        tent(Slant(p, 0, 0, x), 0, 0, color, name)
        p.done()
    if strong:
        s.box(38, -52, 52, -38, 0, 56, "#8a5f3c")
        s.roof(36, -54, 54, -36, 56, 16, color, 6)
    stakes(s, 58, -58, 58, 58, 16)
    stakes(s, -58, 58, -14, 58, 16)
    stakes(s, 14, 58, 58, 58, 16)
    return p


def barn():
    p, s = tile(40, "barn")
    a, b = s.at(0, 0)
    p.circle(a + 8, b + 8, 62, "#20301c@44", "#20301c@10", None, ry=28)
    p.shape("M%g,%g L%g,%g L%g,%g Q%g,%g %g,%gZ" % (a - 42, b, a - 42, b - 44, a + 42, b - 44, a + 42, b + 40, a - 42, b), "#f0deae", "#b98f56", None)
    p.rect(a - 42, b - 46, 84, 60, 16, "#f0deae", "#b98f56", INK, 1.8)
    for k in range(1, 4):
        p.line("M%g,%g Q%g,%g %g,%g" % (a - 42, b - 40 + k * 14, a, b - 30 + k * 14, a + 42, b - 40 + k * 14), "#8a6a3a@80", 1.6)
    p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a - 54, b - 38, a - 20, b - 62, a, b - 88, a + 20, b - 62, a + 54, b - 38, a, b - 20, a - 54, b - 38), "#d9b46a", "#96693a", INK, 1.8)
    p.rect(a - 11, b - 16, 22, 26, 3, "#6b3a24", "#3a1e12", INK, 1.4)
    p.seal("粮", a, b - 50, 20)
    return p


def wall(along_x):
    p, s = tile(30, "wall%s" % along_x)
    a, b = (69, 12) if along_x else (12, 69)
    s.box(-a, -b, a, b, 0, 40, "#b0a48c")
    for i in range(-3, 4):
        x, y = (i * 20, b - 5) if along_x else (a - 5, i * 20)
        s.box(x - 6, y - 5, x + 6, y + 5, 40, 48, "#bdb29c")
    return p


def tower():
    p, s = tile(86, "tower")
    s.box(-30, -30, 30, 30, 0, 62, "#a89c86")
    s.box(-36, -36, 36, 36, 62, 68, "#8a5f3c")
    s.walls(-26, -26, 26, 26, 68, 20, "#b8402f", False)
    s.roof(-26, -26, 26, 26, 88, 26, "#4f6f78", 10)
    return p


def march():
    """A head of a marching line, white to be coloured."""
    p = Pic(22, 18)
    p.shape("M2,2 L20,9 L2,16 L7,9Z", "#ffffff", "#d8d8d8", "#1a1a1a", 2)
    return p


def here():
    """What the player looks at on a small map."""
    p = Pic(22)
    p.rect(3, 5, 16, 12, 2, "#ffffff@20", "#ffffff@10", INK, 4)
    p.rect(3, 5, 16, 12, 2, None, None, "#ffe07a", 2)
    return p


def small(letter):
    """The map of the head-up display."""
    w, h = 190, 95
    p = Pic(w, h)
    d = "M95,2 L188,47.5 L95,93 L2,47.5Z"
    p.shape(d, LANDS[2], LANDS[2], INK, 4)
    p.clip(d)
    if letter == "L":
        p.shape("M-9,-9 L78,-9 L78,104 L-9,104Z", LANDS[1], LANDS[1], None)
        p.shape("M112,-9 L199,-9 L199,104 L112,104Z", LANDS[3], LANDS[3], None)
    p.done()
    p.shape(d, None, None, GOLD, 2)
    return p


def point(w, color, gap=0.6):
    """A point of the overview; white ones are coloured by who stands there."""
    h = w / 2
    p = Pic(w, h)
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (h, gap / 2, w - gap, h / 2, h, h - gap / 2, gap, h / 2), color, color, None)
    return p


def reduced(p, w):
    """A drawing of the map, small enough for the overview."""
    out = Pic(w, p.h * w / p.w)
    out.c.scale(w / p.w / p.pixels, w / p.w / p.pixels)
    out.c.set_source_surface(p.surface, 0, 0)
    out.c.get_source().set_filter(cairo.FILTER_BEST)
    out.c.paint()
    return out


def board():
    """Under the overview's land, 360 wide: its edge of earth and its shadow on the paper."""
    p = Pic(392, 232)
    for grow in range(8):
        p.shape("M%g,128 L196,%g L%g,128 L196,%gZ" % (14 - grow * 1.6, 36 - grow, 378 + grow * 1.6, 222 + grow), "#2a201a@5", "#2a201a@5", None)
    p.shape("M16,116 L196,206 L376,116 L376,124 L196,214 L16,124Z", "#a8834e", "#5e4326", INK, 1)
    return p


if __name__ == "__main__":
    made = {"camp_1": camp(THIEF, "寇", ((-24, -24, .62, ""), (26, -30, .5, ""), (8, 16, .74, "寇")), True), "camp_2": camp("#8f6a48", "贼", ((-22, -20, .6, ""), (12, 12, .72, "贼")), False),
            "base": base(), "army_enemy": camp(CRIMSON, "军", ((-26, -26, .56, ""), (24, -28, .56, ""), (-24, 24, .5, ""), (14, 14, .74, "军")), True),
            "army_friend": camp(BLUE, "军", ((-26, -26, .56, ""), (24, -28, .56, ""), (-24, 24, .5, ""), (14, 14, .74, "军")), True),
            "frame_conflict": frame("#ff4a2e", True), "frame_enemy": frame("#ff9a3a", False), "frame_empty": frame("#fff0c8", False), "frame_friend": frame("#6fe05a", False),
            "altar": altar(), "collect": collect(), "yard": yard(), "barn": barn(), "wall_x": wall(True), "wall_y": wall(False), "tower": tower(), "cart": cart(),
            "march": march(), "here": here(), "small_L": small("L"), "small_S": small("S")}
    for letter, w in ("L", 30), ("S", 42):
        made |= {"point_" + letter: point(w, "#ffffff", 2.4), "dug_" + letter: point(w, "#8a6a4a", 1)}
        made |= {"plain_%d_%s" % (side, letter): point(w, color, -0.6) for side, color in LANDS.items()}
    made |= {"mine_%d" % level: mine(level) for level in range(1, 6)}
    made |= {"board": board(), "small_mine": reduced(made["mine_3"], 68), "small_barn": reduced(made["barn"], 56), "small_camp": reduced(made["army_enemy"], 56)}
    made |= {"land_%d_%d" % (side, kind): land(side, kind) for side in (1, 2, 3) for kind in range(5)}
    pack("tileMaps/gold", {"gold_%s.png" % name: p for name, p in made.items()} | {"select_frame_2.png": touched()})
