#!/usr/bin/env python3
"""The country war's battlefield with its 15 fortresses, the signs of its map and windows, and the layout of the map. Run from the
repo's root.

The attackers come from the lower left, the defenders from the upper right; between them the land rises to a ridge."""
import random

from city import Slant, blurred, mountain, pin, rampart
from field import bare, rock, tent
from sheets import pack
from kit import *

W, H, RIM = 1800, 1472, 100  # above and below lies land under the title and the skills
# Where the fortresses stand, from the lower left corner, and the size of their ground
PLACES = {1: (980, 1140), 2: (1200, 1030), 3: (1150, 790), 4: (1570, 820), 5: (750, 1050), 6: (1350, 700), 7: (950, 900), 8: (630, 820),
          9: (810, 600), 10: (1100, 370), 11: (450, 470), 12: (680, 380), 13: (240, 350), 14: (450, 230), 15: (670, 130)}
PLACES = {number: (x, y + RIM) for number, (x, y) in PLACES.items()}
NET = {1: [2], 2: [1, 4, 7], 3: [6, 7], 4: [2, 6], 5: [7, 8], 6: [3, 4, 9, 10], 7: [2, 3, 5, 8, 9], 8: [5, 7, 11], 9: [6, 7, 11, 12],
       10: [6, 12], 11: [8, 9, 13, 14], 12: [9, 10, 14], 13: [11, 14], 14: [11, 12, 13, 15], 15: [14]}
BLUE, CRIMSON = "#3f7fb0", "#c8452f"
AXIS = (0.684, 0.7295)  # from the attackers to the defenders


def along(x, y):
    """How far a place lies on the way from the attackers to the defenders."""
    return x * AXIS[0] + (y - RIM) * AXIS[1]


def down(place):
    return place[0], H - place[1]


# The fortresses, each known by its shape

def model(w, h, scale, x, y, seed):
    p = Pic(w, h)
    p.c.scale(scale, scale)
    p.circle(x / scale, (y + 6) / scale, w * 0.47 / scale, "#20301c@58", "#20301c@10", None, ry=w * 0.2 / scale)
    return p, Slant(p, x / scale, y / scale, seed)


def altar(color, roof):
    p, s = model(130, 120, 0.52, 65, 82, "altar" + color)
    for i, size in enumerate((74, 58, 42)):
        s.box(-size, -size, size, size, i * 12, i * 12 + 12, mix("#c9bda4", color, 0.12))
    for x, y in ((-30, -30), (30, -30), (-30, 30), (30, 30)):
        s.line([(x, y, 36), (x, y, 74)], INK, 7)
        s.line([(x, y, 36), (x, y, 74)], color, 5)
    a, b = s.at(0, 0, 44)
    p.glow(a, b, 46, "#ffd070", 0.8)
    p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a - 13, b + 4, a - 15, b - 12, a - 2, b - 34, a + 4, b - 18, a + 8, b - 20, a + 17, b - 6, a + 12, b + 4), "#fff0a0", "#e8602a", INK, 1.6)
    s.roof(-32, -32, 32, 32, 74, 32, roof, 12)
    return p


def city():
    p, s = model(190, 152, 0.5, 95, 104, "city")
    s.face([(-92, -92), (92, -92), (92, 92), (-92, 92)], "#d8c494", "#c8b07c", INK, 1.6)
    rampart(s, -96, -100, 96, -84, 36)
    rampart(s, -100, -96, -84, 96, 36)
    s.house(-46, 50, 44, 38)
    s.house(52, -46, 44, 38)
    s.box(-48, -48, 36, 36, 0, 10, "#b9ac94")
    for k, z in ((34, 10), (26, 48), (18, 82)):
        s.walls(-k - 6, -k - 6, k - 6, k - 6, z, 26, "#b8402f")
        s.roof(-k - 6, -k - 6, k - 6, k - 6, z + 26, 24, "#d8a22c", 12)
    rampart(s, -96, 84, 96, 100, 36)
    rampart(s, 84, -96, 100, 96, 36)
    s.box(80, -26, 108, 26, 0, 50, "#b0a48c")
    s.roof(82, -24, 106, 24, 50, 22, "#d8a22c", 9)
    s.face([(108, -11, 0), (108, 11, 0), (108, 11, 28), (108, -11, 28)], "#3a2418", "#1e120c", INK, 1)
    for x, y in ((-92, 92), (92, -92), (92, 92)):
        s.flag(x, y, 36, 46, BLUE)
    return p


def coins():
    p, s = model(140, 112, 0.52, 70, 78, "coins")
    s.box(-60, -50, 60, 50, 0, 9, "#b9ac94")
    s.walls(-44, -34, 44, 34, 9, 38, "#c9a878")
    s.roof(-44, -34, 44, 34, 47, 34, "#d9a021", 14)
    s.sign("币", 0, 37, 36, 17)
    for i, (x, y, n) in enumerate(((72, 14, 4), (64, 40, 3), (36, 66, 4), (8, 68, 2))):
        for k in range(n):
            a, b = s.at(x, y, k * 6)
            p.circle(a, b, 11, "#fff0a8", "#d8941a", INK, 1.3, ry=6)
    return p


def granary(color, tents):
    p, s = model(140, 112, 0.52, 70, 80, "granary" + color)
    s.face([(-62, -54), (62, -54), (62, 54), (-62, 54)], "#dcc898", "#cbb27e", INK, 1.4)
    for x, y in ((-34, -20), (20, -30), (-6, 22)):
        a, b = s.at(x, y)
        p.rect(a - 25, b - 42, 50, 46, 9, "#ecd9a8", "#b98f56", INK, 1.6)
        for k in range(1, 4):
            p.line("M%g,%g Q%g,%g %g,%g" % (a - 25, b - 42 + k * 11, a, b - 36 + k * 11, a + 25, b - 42 + k * 11), "#8a6a3a", 1.4)
        p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a - 33, b - 38, a - 12, b - 56, a, b - 76, a + 12, b - 56, a + 33, b - 38, a, b - 28, a - 33, b - 38), light(color, 0.15), dark(color, 0.2), INK, 1.6)
    for x, y, z in ((52, 6, 0), (52, 26, 0), (40, 46, 0), (52, 16, 9), (18, 56, 0)):
        a, b = s.at(x, y, z)
        p.circle(a, b, 11, "#f0dcae", "#bd9558", INK, 1.2, ry=8)
    if tents:
        s.flag(-56, 50, 0, 62, CRIMSON, "粮")
    return p


def gate(seed):
    p, s = model(150, 118, 0.54, 75, 82, "gate%s" % seed)
    rampart(s, -86, -14, -40, 14, 46)
    s.box(-42, -22, 42, 22, 0, 60, "#b0a48c")
    arch = [(-18, 22, 0), (-18, 22, 26)] + [(-18 * math.cos(i * math.pi / 10), 22, 26 + 14 * math.sin(i * math.pi / 10)) for i in range(11)] + [(18, 22, 0)]
    s.face(arch, "#6b3a24", "#2a140e", INK, 1.8)
    s.line([(0, 22, 0), (0, 22, 40)], "#1a0c08", 1.6)
    s.walls(-30, -15, 30, 15, 60, 24, "#b8402f", False)
    s.roof(-30, -15, 30, 15, 84, 26, "#4f6f78", 12)
    rampart(s, 40, -14, 86, 14, 46)
    return p


def tower():
    p, s = model(110, 150, 0.52, 55, 118, "tower")
    s.box(-40, -40, 40, 40, 0, 14, "#b9ac94")
    s.box(-27, -27, 27, 27, 14, 104, "#a89c86")
    for row in range(2, 9):
        s.line([(-27, 27, row * 12), (27, 27, row * 12)], "#5e5546@60", 0.9)
        s.line([(27, -27, row * 12), (27, 27, row * 12)], "#4e4638@60", 0.9)
    for z in (44, 76):
        s.face([(-4, 27, z), (4, 27, z), (4, 27, z + 16), (-4, 27, z + 16)], "#241812", None, None)
    s.box(-36, -36, 36, 36, 104, 112, "#8a5f3c")
    for x, y in ((-32, 32), (32, -32), (32, 32)):
        s.line([(x, y, 112), (x, y, 146)], INK, 6)
        s.line([(x, y, 112), (x, y, 146)], "#b8402f", 4)
    s.box(-36, 30, 36, 36, 112, 124, "#b8402f")
    s.box(30, -36, 36, 36, 112, 124, "#b8402f")
    s.roof(-33, -33, 33, 33, 146, 32, "#4f6f78", 13)
    return p


def stronghold(word):
    p, s = model(160, 126, 0.52, 80, 88, "stronghold" + word)
    s.box(-76, -64, 76, 64, 0, 12, "#8f8676")
    rampart(s, -66, -56, 66, -40, 52)
    rampart(s, -66, -50, -50, 56, 52)
    s.walls(-28, -24, 28, 24, 20, 50, "#a2684a")
    s.roof(-28, -24, 28, 24, 70, 34, "#5c6a58", 13)
    rampart(s, -66, 40, 66, 56, 52)
    rampart(s, 50, -56, 66, 56, 52)
    s.face([(-14, 57, 12), (14, 57, 12), (14, 57, 36), (0, 57, 44), (-14, 57, 36)], "#4a2a1c", "#1c0e0a", INK, 1.8)
    s.sign(word, 0, 58, 53, 15)
    return p


def plain():
    p, s = model(160, 104, 0.54, 80, 62, "plain")
    p.circle(148, 112, 132, "#b9d68a", "#8fb566", dark("#8fb566", 0.4), 1.4, ry=58)
    p.circle(150, 116, 62, "#e6dcb4", "#d8c68a", None, ry=25)
    p.circle(150, 114, 54, "#bfe8ea", "#5fa6b8", INK, 1.6, ry=20)
    for x, y in ((134, 110), (160, 118), (150, 104)):
        p.line("M%g,%g Q%g,%g %g,%g" % (x - 12, y, x, y - 4, x + 12, y), "#ffffff@90", 2)
    p.glow(150, 108, 60, "#e8fff4", 0.45)
    for x, y, k, size in ((-62, -32, "leaf", 1.3), (-34, -58, "peach", 1.2), (56, -54, "leaf", 1.3), (84, -20, "peach", 1.2), (-40, 74, "dark", 1.1)):
        s.tree(x, y, size, k)
    return p


def stakes(s, x0, y0, x1, y1, h=30):
    """A palisade."""
    n = int(max(abs(x1 - x0), abs(y1 - y0)) / 9)
    for i in range(n + 1):
        q = x0 + (x1 - x0) * i / n, y0 + (y1 - y0) * i / n
        s.line([(*q, 0), (*q, h)], INK, 7.4)
        s.line([(*q, 0), (*q, h)], "#b5834e" if i % 2 else "#a07040", 5.2)


def palisade(seed):
    p, s = model(150, 116, 0.54, 75, 80, "palisade%s" % seed)
    stakes(s, -88, 0, -34, 0, 42)
    for x in (-30, 30):
        s.box(x - 9, -9, x + 9, 9, 0, 82, "#9a7048")
    s.box(-42, -6, 42, 6, 66, 78, "#a8743c")
    s.face([(-20, 2, 0), (20, 2, 0), (20, 2, 60), (-20, 2, 60)], "#5a3426@88", "#24120e@88", INK, 1.2)
    s.roof(-38, -10, 38, 10, 82, 22, "#a2503a", 10)
    stakes(s, 36, 0, 88, 0, 42)
    return p


def camp():
    p, s = model(190, 140, 0.5, 95, 92, "camp")
    s.face([(-100, -92), (100, -92), (100, 92), (-100, 92)], "#dcc494", "#c4a870", INK, 1.4)
    stakes(s, -98, -92, 98, -92)
    stakes(s, -98, -92, -98, 92)
    for x, y, k in ((-52, -40, 0.7), (46, -46, 0.7), (-46, 46, 0.7)):
        a, b = s.at(x, y)
        p.moved(a, b, k)
        tent(Slant(p, 0, 0, x), 0, 0, "#8f3a2c", "")
        p.done()
    a, b = s.at(10, 10)
    p.moved(a, b, 1.25)
    tent(Slant(p, 0, 0, 5), 0, 0, CRIMSON, "帅")
    p.done()
    stakes(s, 98, -92, 98, -26)
    stakes(s, 98, 26, 98, 92)
    stakes(s, -98, 92, 98, 92)
    for y in (-28, 28):
        s.flag(98, y, 0, 74, CRIMSON)
    return p


def fortresses():
    made = {1: altar("#6f93b8", "#3f7fb0"), 2: city(), 3: coins(), 4: granary("#6f9a5a", False), 5: gate(5), 6: gate(6), 7: tower(), 8: stronghold("西塞"),
            9: plain(), 10: stronghold("东塞"), 11: palisade(11), 12: palisade(12), 13: granary("#a2684a", True), 14: camp(), 15: altar("#b87a5c", "#a2402f")}
    return {"WW_fortress_%d.png" % number: p for number, p in made.items()}


# The land

def field():
    p = Pic(W, H, 1.25)
    r = random.Random("war")
    p.trace("M0,0 L%d,0 L%d,%d L0,%dZ" % (W, W, H, H))
    p.paint("#a9bf78", "#8fae62", None)

    def edge(t, wave, seed):
        """A line of equal height across the land, from the upper left to the lower right."""
        q = random.Random(seed)
        bends = [q.uniform(-wave, wave) for _ in range(60)]
        points = []
        for i in range(-26, 32):
            s = i * 60
            d = t + bends[i % 60]
            points.append(down((d * AXIS[0] + s * AXIS[1], d * AXIS[1] - s * AXIS[0] + RIM)))
        return points

    def land(points, far):
        """All on the defenders' side of a line, or on the attackers'."""
        corner = (W + 900, -900) if far else (-900, H + 900)
        return "M" + " L".join("%.1f,%.1f" % q for q in points) + " L%g,%g L%g,%gZ" % (points[-1][0], corner[1], corner[0], corner[1] if far else points[0][1])

    low, middle, top, back = edge(605, 16, 1), edge(872, 20, 2), edge(1165, 18, 3), edge(1466, 14, 4)
    for points, color in ((low, "#b7c684"), (middle, "#d3c98f"), (top, "#b9cb8b"), (back, "#a4c08a")):
        p.shape(land(points, True), color, color, None)

    def soft(radius, draw):
        p.c.set_source_surface(blurred(W, H, radius, draw), 0, 0)
        p.c.paint()
    soft(24, lambda q: [q.circle(r.uniform(0, W), r.uniform(0, H), r.uniform(30, 110), r.choice(["#e8e0a8@40", "#6f9a52@38", "#dccf92@38", "#8fb56a@34"]), None, None, ry=r.uniform(16, 44)) for _ in range(210)])

    # Two steps up that face the viewer, two down behind the ridge
    for points, depth in ((low, 34), (middle, 52)):
        wall = points + [(x, y + depth) for x, y in reversed(points)]
        p.shape("M" + " L".join("%.1f,%.1f" % q for q in wall) + "Z", "#b59a70", "#6f5c42", INK, 1.8)
        for (x0, y0), (x1, y1) in zip(points, points[1:]):
            for k in range(5):
                x, y = x0 + (x1 - x0) * (k + r.random()) / 5, y0 + (y1 - y0) * (k + 0.5) / 5
                p.line("M%g,%g L%g,%g" % (x, y + 4, x + r.uniform(-5, 5), y + depth * r.uniform(0.5, 0.95)), r.choice(["#4b3a2a@70", "#dcc49a@60"]), r.uniform(1.2, 3))
        p.line("M" + " L".join("%.1f,%.1f" % q for q in points), "#e6dba2", 4)
    for points in (top, back):
        soft(7, lambda q, points=points: q.line("M" + " L".join("%.1f,%.1f" % (x + 8, y - 8) for x, y in points), "#3c4a2a@60", 22))
        p.line("M" + " L".join("%.1f,%.1f" % q for q in points), "#7f8a58", 2.4)
        p.line("M" + " L".join("%.1f,%.1f" % (x - 2, y + 3) for x, y in points), "#eee4ae", 3)

    roads = [(a, b) for a, near in NET.items() for b in near if a < b]
    for color, width in (("#7d6a42@70", 46), ("#cdb480", 40), ("#e6d3a2", 30), ("#f0e2b8@60", 12)):
        for a, b in roads:
            (x0, y0), (x1, y1) = down(PLACES[a]), down(PLACES[b])
            bend = 14 if (a + b) % 2 else -14
            p.line("M%g,%g Q%g,%g %g,%g" % (x0, y0, (x0 + x1) / 2 + bend, (y0 + y1) / 2 + bend, x1, y1), color, width)
    for place in PLACES.values():
        x, y = down(place)
        p.circle(x, y + 8, 118, "#cdb480@90", "#cdb480@90", None, ry=62)
        p.circle(x, y + 6, 106, "#e6d3a2", "#dcc68e", None, ry=54)

    def far(x, y, room=0):
        """Whether no road or fortress is near."""
        for place in PLACES.values():
            a, b = down(place)
            if abs(x - a) < 128 + room and -92 - room < y - b < 84 + room:
                return False
        for a, b in roads:
            (x0, y0), (x1, y1) = down(PLACES[a]), down(PLACES[b])
            t = max(0, min(1, ((x - x0) * (x1 - x0) + (y - y0) * (y1 - y0)) / ((x1 - x0) ** 2 + (y1 - y0) ** 2)))
            if math.hypot(x - x0 - (x1 - x0) * t, y - y0 - (y1 - y0) * t) < 42 + room:
                return False
        return True
    things = []
    s = Slant(p, 0, 0, "trees")

    def tree(x, y, size, kind):
        s.x, s.y = x, y
        s.tree(0, 0, size, kind)

    def hill(x, y, size):
        mountain(p, r, x, y, size, mix("#6f9a5e", "#9fc0a8", min(1, max(0, (H - y) / H))))
        for k in range(9):  # woods at its foot
            tree(x + (k - 4) * size * 0.2, y + 4 + (k % 3) * 5, r.uniform(0.7, 1), r.choice(["dark", "leaf", "dark"]))
    for _ in range(150):
        x, y = r.uniform(-20, W + 20), r.uniform(40, H + 30)
        if abs(x * AXIS[1] - (H - y - RIM) * AXIS[0]) > 520 and all(far(x + a, y - b, 20) for a in (-70, 0, 70) for b in (0, 60, 120)):
            things.append((y - 6, lambda x=x, y=y, k=r.uniform(70, 120): hill(x, y, k)))
    count = 0
    while count < 300:
        x, y = r.uniform(0, W), r.uniform(20, H + 20)
        if not far(x, y):
            continue
        count += 1
        t = along(x, H - y)
        kinds = ["gold", "leaf", "gold"] if 872 < t < 1165 else ["leaf", "dark", "peach"] if t > 1165 else ["leaf", "dark", "dark"]
        if r.random() < 0.16:
            things.append((y, lambda x=x, y=y, k=r.uniform(10, 26): rock(p, r, x, y, k)))
        elif 872 < t < 1165 and r.random() < 0.25:
            things.append((y, lambda x=x, y=y, k=r.uniform(0.7, 1.1): bare(p, x, y, k, "#5a4636")))
        else:
            things.append((y, lambda x=x, y=y, k=r.uniform(0.8, 1.3), kind=r.choice(kinds): tree(x, y, k, kind)))
    for _, draw in sorted(things, key=lambda thing: thing[0]):
        draw()
    p.glow(W * 0.5, 60, 1200, "#ffe6a8", 0.24)
    rim = cairo.RadialGradient(W / 2, H / 2, 620, W / 2, H / 2, 1160)
    rim.add_color_stop_rgba(0, 0.1, 0.12, 0.2, 0)
    rim.add_color_stop_rgba(1, 0.1, 0.12, 0.2, 0.5)
    p.c.set_source(rim)
    p.c.paint()
    return p


# Signs

def flag(color):
    p = Pic(46, 56)
    p.line("M8,54 L8,4", INK, 5)
    p.line("M8,54 L8,4", "#a8743c", 3)
    p.circle(8, 4, 3.4, "#ffe9a8", GOLD_LOW, INK, 1)
    p.shape("M10,8 Q22,2 42,9 Q34,18 42,29 Q24,24 10,31Z", light(color, 0.2), dark(color, 0.2), INK, 1.6)
    p.line("M12,12 Q24,7 36,11", "#ffffff@60", 1.6)
    return p


def strength(color):
    p = Pic(84, 8)
    p.rect(0, 0, 84, 8, 4, light(color, 0.3), dark(color, 0.1), None)
    p.rect(2, 1, 80, 2.6, 1.3, "#ffffff@60", "#ffffff@10", None)
    return p


def badge(color):
    p = Pic(46, 26)
    p.rect(1, 1, 44, 24, 12, light(color, 0.12), dark(color, 0.3), "#fff3df", 1.6)
    p.circle(13, 9.6, 3.8, "#fff3df", None, None)
    p.shape("M6.6,20 Q7,14 13,14 Q19,14 19.4,20Z", "#fff3df", None, None)
    return p


def disc(size, top, low, rim=GOLD):
    p = Pic(size)
    p.c.scale(size / 80, size / 80)
    p.circle(40, 40, 37, rim, GOLD_LOW, INK, 2)
    p.circle(40, 40, 31, top, low, INK, 1.6)
    return p


def sword(p, x=40, y=40, turn=45, color="#f4f6f8"):
    p.turned(turn, x, y)
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%g L%g,%gZ" % (x, y - 27, x + 4.6, y - 20, x + 4.6, y + 9, x - 4.6, y + 9, x - 4.6, y - 20), color, "#a9b6c2", INK, 1.8)
    p.rect(x - 10, y + 9, 20, 5, 2, GOLD, GOLD_LOW, INK, 1.6)
    p.rect(x - 3, y + 14, 6, 10, 2, "#7a4a2c", None, INK, 1.6)
    p.done()


def wheat(p, x=40, y=40, k=1.0):
    p.moved(x, y, k)
    p.line("M0,24 Q-2,4 0,-8", "#8a6a1c", 3)
    for i in range(4):
        for side in (-1, 1):
            p.shape("M0,%g Q%g,%g %g,%g Q%g,%g 0,%gZ" % (10 - i * 8, side * 4, -2 - i * 8, side * 12, -4 - i * 8, side * 12, 6 - i * 8, 10 - i * 8), "#ffe27a", "#d8941a", INK, 1.3)
    p.shape("M0,-14 Q-5,-22 0,-30 Q5,-22 0,-14Z", "#ffe27a", "#d8941a", INK, 1.3)
    p.done()


def ram(p):
    """A siege engine."""
    p.shape("M14,50 L22,26 L58,26 L66,50Z", "#b5834e", "#7a5636", INK, 2)
    p.shape("M18,28 L40,14 L62,28Z", "#c8452f", "#8f2a1d", INK, 2)
    p.line("M22,40 L70,40", INK, 8)
    p.line("M22,40 L70,40", "#8a8f98", 5)
    for x in (26, 54):
        p.circle(x, 53, 9, "#d9b07c", "#7a5636", INK, 2)
        p.circle(x, 53, 2.6, INK, None, None)


def mark(kind, mine):
    p = disc(34, light(BLUE, 0.1) if mine else light(CRIMSON, 0.05), dark(BLUE, 0.35) if mine else dark(CRIMSON, 0.3), "#eef2f6" if mine else GOLD)
    if kind == "xianzhen":
        sword(p, turn=45)
        sword(p, turn=-45)
    if kind == "qixie":
        p.moved(6, 9, 0.84)
        ram(p)
        p.done()
    if kind == "zizhong":
        wheat(p, 40, 44, 0.95)
    return p


def action(kind):
    color = {"gongji": CINNABAR, "yidong": "#4f9a5a", "yunliang": "#c8922a", "bubing": "#3f7fb0", "zhao": "#a2502c", "xiexia": "#a8743c", "chakan": "#5c7a86", "jilu": "#7a5f9a", "xinxi": "#6f8a4a"}[kind]
    p = disc(72, light(color, 0.12), dark(color, 0.4))
    if kind == "gongji":
        sword(p, turn=45)
        sword(p, turn=-45)
    if kind == "yidong":
        p.shape("M18,46 L18,34 L42,34 L42,22 L64,40 L42,58 L42,46Z", "#fff6dc", "#e6cf9a", INK, 2)
    if kind == "yunliang":
        wheat(p, 40, 43, 1.0)
    if kind == "xiexia":
        wheat(p, 32, 38, 0.8)
        p.shape("M50,24 L60,24 L60,44 L68,44 L55,60 L42,44 L50,44Z", "#fff6dc", "#e6cf9a", INK, 1.8)
    if kind == "bubing":
        p.circle(40, 28, 10, "#f6d2ac", "#e0ac80", INK, 2)
        p.shape("M28,26 Q40,10 52,26Z", "#8a8f98", "#5c6470", INK, 2)
        p.shape("M22,62 Q22,40 40,40 Q58,40 58,62Z", "#dfe6ec", "#8fa0b0", INK, 2)
        p.shape("M54,44 L60,44 L60,38 L66,38 L66,44 L72,44 L72,50 L66,50 L66,56 L60,56 L60,50 L54,50Z", "#8af06a", "#3fae3a", INK, 1.6)
    if kind == "zhao":
        p.line("M28,66 L28,16", INK, 6)
        p.line("M28,66 L28,16", "#e6c48a", 3.4)
        p.shape("M30,18 Q46,12 64,20 L58,33 L64,46 Q46,40 30,46Z", "#ffd84a", "#e08a1a", INK, 2)
        p.text("令", 45, 31, 19, "#8f2a1d")
    if kind == "chakan":
        p.circle(35, 35, 15, "#dff2f6", "#9fc6d2", INK, 3)
        p.line("M46,46 L60,60", INK, 10)
        p.line("M46,46 L60,60", GOLD, 6)
    if kind == "jilu":
        p.rect(22, 18, 36, 44, 3, "#fbf2dc", "#dcc898", INK, 2)
        for y in (28, 36, 44, 52):
            p.line("M28,%g L52,%g" % (y, y), "#8a6a42", 2.6)
    if kind == "xinxi":
        p.circle(40, 22, 5, "#fff6dc", None, INK, 1.6)
        p.rect(35, 32, 10, 28, 3, "#fff6dc", "#e6cf9a", INK, 1.8)
    return p


def merit(kind):
    p = Pic(30)
    p.c.scale(30 / 80, 30 / 80)
    if kind == "shadi":
        sword(p, turn=45)
        sword(p, turn=-45)
    if kind == "gongcheng":
        ram(p)
    if kind == "yunliang":
        wheat(p, 40, 44, 1.15)
    return p


def rank(number):
    """How somebody did the day before."""
    color = ("#f2b705", "#b9c4d0", "#c07a3c")[number - 1]
    p = Pic(28)
    p.star(14, 14, 13, light(color, 0.3), dark(color, 0.15), points=8, inner=0.8)
    p.text("战", 14, 14, 13, "#5a2a10")
    return p


def arrow():
    p = Pic(74, 44)
    p.glow(36, 22, 36, "#ffe9a0", 0.5)
    p.shape("M4,15 Q24,15 42,15 L40,4 L71,22 L40,40 L42,29 Q24,29 4,29 L14,22Z", "#c8ff8a", "#2f9a3a", INK, 2.4)
    p.line("M16,19 L44,19", "#ffffff@90", 2)
    return p


def shade():
    """Lies on a button that can't be used yet."""
    p = Pic(64)
    p.rect(1, 1, 62, 62, 6, "#0a0c10@72", "#0a0c10@72", None)
    return p


def signs():
    made = {"WW_fortrssflag_blue.png": flag(BLUE), "WW_fortrssflag_red.png": flag(CRIMSON), "WW_fortrssHP_blue.png": strength("#4a9ae0"), "WW_fortrssHP_M.png": strength("#e8a02c"),
            "WW_fortrssHP_red.png": strength("#e0503a"), "WW_playerCount_bkg1.png": badge(BLUE), "WW_playerCount_bkg2.png": badge(CRIMSON), "WW_war_arrow.png": arrow(), "WW_war_me.png": pin(),
            "WorldWar_zdjm_zehei_1.png": shade(), "comm_G_picbkg.png": disc(60, "#5a4030", "#3a2a20")}
    for kind in ("gongji", "yidong", "yunliang", "bubing", "zhao", "xiexia", "chakan", "jilu", "xinxi"):
        made["WorldWar_jd_%s.png" % kind] = action(kind)
    for kind in ("shadi", "gongcheng", "yunliang"):
        made["WorldWar_%s_i.png" % kind] = merit(kind)
    for name, size in (("col", (60, 150)), ("row", (150, 60))):  # behind a row of heads
        p = Pic(*size)
        p.rect(1, 1, size[0] - 2, size[1] - 2, 10, "#3a2c24@90", "#241a16@90", GOLD_LOW, 2)
        made["WW_player_head_bkg_%s.png" % name] = p
    return made


def layout():
    """Buildings and soldiers stand in one panel; what is told of them lies over all of them."""
    whole = "at=c w=%d h=%d" % (W, H)
    lines = ["# Written by tools/pictures/war.py", "panel bkgPanel", "  scroll worldMapScrollView w=100% h=100% dir=both bounce=0", "    panel mapbkg w=%d h=%d" % (W, H),
             "      image land pic=WorldWar_fighting_bkg_frame.jpg " + whole, "      panel groundPanel " + whole]
    lines += ["        panel ground_%d at=%d,%d w=180 h=190" % (number, x, y + 10) for number, (x, y) in PLACES.items()]  # a thumb meets more than the building
    lines += ["      panel arrowPanel " + whole, "        button arrow cell=1 pic=WW_war_arrow.png w=74 h=44",
             "      panel modelPanel " + whole]
    lines += ["        button btn_%d pic=WW_fortress_%d.png exact=1 at=%d,%d" % (number, number, x, y) for number, (x, y) in PLACES.items()]
    lines += ["      panel playerPanel " + whole, "        include elsePanel of=warPlate cell=1", "        panel MEPanel cell=1 w=58 h=72", "          panel headbkg at=c w=58 h=72",
              "            image pic=WW_war_me.png at=c w=58 h=72", "            image headpic at=c,0,8 w=38 h=38"]
    lines += ["      panel fortressPanel " + whole]  # whose it is and how strong can be read through any crowd
    lines += ["        include fortress_%d of=warFortress at=%d,%d" % (number, x, y) for number, (x, y) in PLACES.items()]
    lines += ["      panel topPanel " + whole, "        row moveTimeText cell=1 skin=mapPlate pad=0,8 touch=0", "          text title skin=warMove \"平坡 4.0\"",
              "        col chatBkg cell=1 skin=bubble pad=10,14 touch=0", "          text info skin=small wrap=182 \"主公，速来支援！\""]
    with open("src/game/config/ui/gvgCombat/gvgCombatMap.layout", "w", encoding="utf-8") as out:
        out.write("\n".join(lines) + "\n")


def main():
    from PIL import Image
    layout()
    land = field()
    size = land.surface.get_width(), land.surface.get_height()
    Image.frombuffer("RGBA", size, bytes(land.surface.get_data()), "raw", "BGRA", 0, 1).convert("RGB").save("res/WorldWar_fighting_bkg_frame.jpg", quality=84)
    with open("res/WorldWar_fighting_bkg_frame.frames", "w") as out:
        out.write("picture WorldWar_fighting_bkg_frame.jpg\nscale 1.25\npart WorldWar_fighting_bkg_frame.jpg 0 0 %d %d\n" % size)
    pack("WorldWar", fortresses() | signs())


if __name__ == "__main__":
    main()
