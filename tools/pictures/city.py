"""The main city, seen from above at a slant: the map with its walls, streets and trees, and the buildings that stand on it.

x runs to the right and down the screen, y to the left and down, z up. The front of a building looks along y, its side along x."""
import random

from kit import *

SIDE, TOP = 1074, (1000, 112)  # the wall's length, and where its rear corner stands on the map
MAP = (2000, 1250)
SHOWN = 0.8  # its size in the game
STONE, TILE, RED, LAWN, EARTH, WATER = "#b9ac94", "#4f6f78", "#b8402f", "#9cb56a", "#dcc394", "#79b4bd"
# Buildings: where on the map, ground (x and y), roof, wall, storeys, sign, what else stands there
PLACES = {
    "official_building_1": ((400, 400), (190, 150), "#d09a2c", RED, 2, "太守府", "lions"),
    "school_1": ((405, 150), (150, 120), "#4a6f8a", "#c9a878", 2, "计略府", "bamboo"),
    "bunkhouse_1": ((150, 405), (140, 120), "#6f8494", "#b98f5e", 1, "工匠", "stones"),
    "tower_1": ((150, 150), (104, 104), "#2f8072", RED, 5, "", ""),
    "MysteryShop_1": ((672, 150), (130, 110), "#6b4f92", "#7a5a7a", 2, "神秘", "lamps"),
    "new_pub_1": ((150, 672), (150, 120), "#c4573a", "#d9a85c", 2, "招贤馆", "wine"),
    "drill_ground_1": ((920, 155), (190, 170), "#8a3a30", "#a08468", 1, "校场", "yard"),
    "sawmill_1": ((155, 920), (140, 120), "#9a7048", "#b98a56", 1, "伐木场", "logs"),
    "limit_shop_1": ((672, 405), (130, 110), "#d8583c", "#e8b658", 1, "限时", "gifts"),
    "market_1": ((405, 672), (150, 120), "#3f9a83", "#d9a85c", 1, "市场", "stalls"),
    "PVERisk_1": ((866, 624), (124, 40), "#7a2f26", RED, 1, "战役", "war"),
    "smithy_1": ((920, 405), (140, 120), "#5c5856", "#a2684a", 1, "铁匠铺", "fire"),
}


class Slant:
    """Draws solid things on a picture; `x`, `y` is the place of (0, 0, 0)."""

    def __init__(self, p, x, y, seed=0):
        self.p, self.x, self.y, self.r = p, x, y, random.Random("slant%s" % seed)

    def at(self, x, y, z=0):
        return self.x + (x - y) * 0.866, self.y + (x + y) * 0.5 - z * 0.92

    def path(self, points, closed=True):
        return "M" + " L".join("%.2f,%.2f" % self.at(*q) for q in points) + ("Z" if closed else "")

    def face(self, points, top, low=None, edge=INK, width=1.0):
        self.p.shape(self.path(points), top, low or top, edge, width)

    def line(self, points, color=INK, width=1.0):
        self.p.line(self.path(points, False), color, width)

    def box(self, x0, y0, x1, y1, z0, z1, color, edge=INK, width=1.0):
        self.face([(x0, y1, z0), (x1, y1, z0), (x1, y1, z1), (x0, y1, z1)], light(color, 0.08), dark(color, 0.1), edge, width)
        self.face([(x1, y0, z0), (x1, y1, z0), (x1, y1, z1), (x1, y0, z1)], dark(color, 0.22), dark(color, 0.36), edge, width)
        self.face([(x0, y0, z1), (x1, y0, z1), (x1, y1, z1), (x0, y1, z1)], light(color, 0.28), light(color, 0.2), edge, width)

    def roof(self, x0, y0, x1, y1, z, h, color, reach=13):
        """A hipped roof in a hollow curve, its corners turned up; the ridge runs along x."""
        ax, ay, bx, by = x0 - reach, y0 - reach, x1 + reach, y1 + reach
        mid, inset = (ay + by) / 2, min((by - ay) * 0.36, (bx - ax) * 0.44)
        lift = reach * 0.62

        def place(side, t, s):
            """A point of a slope: t from ridge to eaves, s along it from -1 to 1."""
            height = z + h * (1 - t) ** 1.55 + lift * abs(s) ** 5 * t ** 3
            if side in "fb":
                left, right = ax + inset * (1 - t), bx - inset * (1 - t)
                y = mid + ((by - mid) if side == "f" else (ay - mid)) * t
                return left + (right - left) * (s + 1) / 2, y, height
            x = bx - inset * (1 - t) if side == "r" else ax + inset * (1 - t)
            return x, mid + (by - mid) * t * s, height

        steps = [i / 7 for i in range(8)]
        along = [-1 + i / 8 for i in range(17)]
        for side, shade in (("b", 0.3), ("l", 0.12), ("f", -0.2), ("r", 0.2)):
            tone = light(color, -shade) if shade < 0 else dark(color, shade)
            if side in "fr":  # the dark under the eaves with its row of rafters
                low = [place(side, 1, s) for s in along]
                self.face(low + [(q[0], q[1], q[2] - 5.5) for q in reversed(low)], dark(RED, 0.25), dark(RED, 0.45), INK, 0.9)
                for s in along[1:-1]:
                    q = place(side, 1, s)
                    self.line([q, (q[0], q[1], q[2] - 5)], GOLD, 1.1)
            for t0, t1 in zip(steps, steps[1:]):
                band = mix(light(tone, 0.16), dark(tone, 0.12), t0)
                self.face([place(side, t0, s) for s in along] + [place(side, t1, s) for s in reversed(along)], band, band, band, 0.7)
            if side in "fr":
                rows = max(6, int((bx - ax if side == "f" else by - ay) / 9))
                for i in range(1, rows):
                    s = -1 + 2 * i / rows
                    self.line([place(side, t, s) for t in steps], dark(tone, 0.2), 1.1)
                    self.line([tuple(a + b for a, b in zip(place(side, t, s), (1.6, 0, 0) if side == "f" else (0, -1.6, 0))) for t in steps], light(tone, 0.2) + "@70", 0.6)
            self.line([place(side, 1, s) for s in along], light(color, 0.3) if side in "fr" else INK, 1.6 if side in "fr" else 0.8)
        for side, s in (("f", -1), ("f", 1), ("r", -1)):
            hip = [place(side, t, s) for t in steps]
            self.line(hip, INK, 5)
            self.line(hip, light(color, 0.12), 3)
        ends = [place("f", 0, -1), place("f", 0, 1)]
        for width, tone in ((7.5, INK), (5, dark(color, 0.15)), (1.6, light(color, 0.4))):
            self.line([(q[0], q[1], q[2] + 2) for q in ends], tone, width)
        for q, way in zip(ends, (-1, 1)):
            x, y = self.at(q[0], q[1], q[2] + 2)
            self.p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (x - 3, y + 2, x - 4 * way, y - 10, x - 5 * way, y - 12, x + 4 * way, y - 10, x + 4, y + 2), light(color, 0.2), color, INK, 0.9)

    def walls(self, x0, y0, x1, y1, z, h, color, door=True):
        """Four walls with pillars, lattice windows in warm light, and a door at the front."""
        self.box(x0, y0, x1, y1, z, z + h, color)

        def row(length, spot, bays, gate, shade):
            bay = length / bays
            for i in range(bays):
                a, b = i * bay + bay * 0.2, (i + 1) * bay - bay * 0.2
                if gate and i == bays // 2:
                    self.face([spot(a - 2, 0), spot(b + 2, 0), spot(b + 2, h * 0.74), spot(a - 2, h * 0.74)], "#5a2f20", "#2a140e", INK, 0.8)
                    self.line([spot((a + b) / 2, 0), spot((a + b) / 2, h * 0.74)], "#1a0c08", 0.9)
                else:
                    self.face([spot(a, h * 0.3), spot(b, h * 0.3), spot(b, h * 0.74), spot(a, h * 0.74)], mix("#ffe7a0", INK, shade), mix("#eaa548", INK, shade), INK, 0.8)
                    for k in (1, 2):
                        c = a + (b - a) * k / 3
                        self.line([spot(c, h * 0.3), spot(c, h * 0.74)], "#6a3a20", 0.8)
                    self.line([spot(a, h * 0.52), spot(b, h * 0.52)], "#6a3a20", 0.8)
            for i in range(bays + 1):
                self.line([spot(i * bay, 0), spot(i * bay, h)], INK, 4.2)
                self.line([spot(i * bay, 0), spot(i * bay, h)], mix(light(RED, 0.1), INK, shade), 2.8)
            self.line([spot(0, h * 0.86), spot(length, h * 0.86)], mix(JADE, INK, shade), 3)

        row(x1 - x0, lambda a, b: (x0 + a, y1, z + b), max(3, int((x1 - x0) / 24) | 1), door, 0)
        row(y1 - y0, lambda a, b: (x1, y0 + a, z + b), max(2, int((y1 - y0) / 26)), False, 0.28)

    def sign(self, words, x, y, z, size):
        """A board on the front, written in its plane."""
        c = self.p.c
        c.save()
        c.transform(cairo.Matrix(0.866, 0.5, 0, 1, *self.at(x, y, z)))
        w = size * (len(words) + 0.5)
        self.p.rect(-w / 2, -size * 0.7, w, size * 1.4, 2, "#2a3a5a", "#18223a", GOLD, 1.6)
        self.p.text(words, 0, 0, size, "#ffe27a")
        c.restore()

    def lantern(self, x, y, z, size=5):
        a, b = self.at(x, y, z)
        self.p.glow(a, b, size * 3.2, "#ffb040", 0.5)
        self.p.line("M%g,%g L%g,%g" % (a, b - size * 1.9, a, b), INK, 0.9)
        self.p.circle(a, b, size, "#ff7a4a", "#c02a1c", INK, 0.9, ry=size * 0.95)
        self.p.line("M%g,%g L%g,%g" % (a, b + size, a, b + size * 2), GOLD, 1.4)

    def flag(self, x, y, z, h, color, word=""):
        a, b = self.at(x, y, z)
        self.p.line("M%g,%g L%g,%g" % (a, b, a, b - h), INK, 3)
        self.p.line("M%g,%g L%g,%g" % (a, b, a, b - h), "#8a5a34", 1.6)
        self.p.shape("M%g,%g Q%g,%g %g,%g L%g,%g Q%g,%g %g,%gZ" % (a + 1, b - h + 1, a + 9, b - h - 3, a + 19, b - h + 2, a + 16, b - h * 0.55, a + 9, b - h * 0.5, a + 1, b - h * 0.55),
                     light(color, 0.12), dark(color, 0.2), INK, 1)
        if word:
            self.p.text(word, a + 9.5, b - h * 0.77, 10, "#fff3df")

    def tree(self, x, y, size=1.0, kind="leaf"):
        a, b = self.at(x, y)
        color = {"leaf": "#6f9a4c", "dark": "#4c7a52", "peach": "#eba0ae", "gold": "#e0b04a"}[kind]
        self.p.circle(a + 7 * size, b + 1, 13 * size, "#20301c@30", "#20301c@14", None, ry=5 * size)
        self.p.line("M%g,%g Q%g,%g %g,%g" % (a, b, a + 2 * size, b - 8 * size, a - size, b - 17 * size), "#5a3d28", 3 * size)
        blobs = [(-8, -19, 8.5), (8, -20, 8.5), (0, -17, 9), (-4, -28, 9), (5, -29, 7.5)]
        for grow, tone in ((1.3, dark(color, 0.5)), (0, dark(color, 0.12))):
            for dx, dy, q in blobs:
                self.p.circle(a + dx * size, b + dy * size, q * size + grow, tone, tone, None)
        for dx, dy, q in blobs:
            self.p.circle(a + (dx - 1.8) * size, b + (dy - 2) * size, q * size * 0.76, light(color, 0.22), color, None)
        for i in range(7):
            self.p.circle(a + self.r.uniform(-11, 8) * size, b + self.r.uniform(-33, -17) * size, 1.3 * size, light(color, 0.55), None, None)

    def house(self, x, y, a=50, b=42, color=TILE):
        self.box(x - a / 2 - 3, y - b / 2 - 3, x + a / 2 + 3, y + b / 2 + 3, 0, 3, STONE, width=0.8)
        self.walls(x - a / 2, y - b / 2, x + a / 2, y + b / 2, 3, 20, "#e2cfa8")
        self.roof(x - a / 2, y - b / 2, x + a / 2, y + b / 2, 24, 21, color, 7)


def building(name):
    """The picture of a building, and where its ground's middle lies in it."""
    _, (a, b), roof, wall, floors, sign, extra = PLACES[name]
    wide = (a + b + 44) * 0.866
    deep = (a + b + 44) * 0.5
    high = {1: 102, 2: 176, 5: 278}[floors]
    p = Pic(round(wide), round(deep + high))
    s = Slant(p, wide / 2, p.h - deep / 2 - 2, name)
    x, y = a / 2, b / 2
    s.box(-x - 16, -y - 16, x + 16, y + 16, 0, 7, STONE)
    for i in range(3):  # steps to the door
        s.box(-15, y + 12, 15, y + 20 - i * 2, 0, 2 + i * 2.2, light(STONE, 0.2), width=0.7)
    if extra == "yard":
        s.face([(-x - 8, -y - 8, 7), (x + 8, -y - 8, 7), (x + 8, y + 8, 7), (-x - 8, y + 8, 7)], "#e6cc98", "#cfae74", "#8a6f45", 1.2)
        s.walls(-x + 6, -y, x - 10, -y + 52, 7, 32, wall)
        s.roof(-x + 6, -y, x - 10, -y + 52, 40, 34, roof, 12)
        s.sign(sign, 0, -y + 54, 34, 14)
        for i in range(4):
            s.flag(-x + 2 + i * 58, y - 2, 7, 52, RED, "武" if i % 2 else "")
        for i in range(3):  # dummies to strike at
            s.box(-46 + i * 44, 18, -40 + i * 44, 24, 7, 26, "#a8743c", width=0.8)
            s.box(-52 + i * 44, 18, -34 + i * 44, 24, 17, 21, "#c08a4c", width=0.8)
        return p
    if extra == "war":  # the gate through which armies march out
        s.box(-x, -14, x, 14, 7, 54, "#9a8468")
        s.face([(-17, 14, 7), (17, 14, 7), (17, 14, 30), (0, 14, 38), (-17, 14, 30)], "#4a2a1c", "#1c0e0a", INK, 2)
        for i in range(7):
            s.box(-x + 2 + i * 18, 9, -x + 12 + i * 18, 14, 54, 62, "#b09a7c", width=0.8)
        s.walls(-36, -10, 36, 10, 54, 24, wall, False)
        s.roof(-36, -10, 36, 10, 78, 30, roof, 12)
        s.sign(sign, 0, 24, 66, 17)
        for i in (-1, 1):
            s.flag(i * (x - 4), 16, 7, 92, "#c8452f", "战")
        return p
    z, h = 7, 44
    shrink = 0.76 if floors < 5 else 0.87
    if floors == 5:
        h = 29
    for floor in range(floors):
        s.walls(-x, -y, x, y, z, h, wall, floor == 0)
        rise = 40 if floor == floors - 1 else 25
        if floors == 5:
            rise = 34 if floor == 4 else 17
        s.roof(-x, -y, x, y, z + h, rise * (1 if a > 140 else 0.92), roof, 15 if floors < 5 else 11)
        if floor == 0 and sign:
            front, height = y + 3, z + h * 0.92
        z += h + rise * (0.42 if floors < 5 else 0.5)
        x, y, h = x * shrink, y * shrink, h * 0.88
    if floors == 5:
        q = s.at(0, 0, z + 18)
        p.line("M%g,%g L%g,%g" % (q[0], q[1], q[0], q[1] - 20), GOLD, 3)
        for i in range(3):
            p.circle(q[0], q[1] - 5 - i * 6, 4.2 - i, "#ffe79a", GOLD_LOW, INK, 0.9)
    if sign:
        s.sign(sign, 0, front + 14, height - 2, 14 if a < 180 else 17)
    x, y = a / 2, b / 2
    if extra in ("wine", "lamps", "gifts", "stalls"):
        for i in (-1, 1):
            s.lantern(i * x * 0.62, y + 12, 30)
    if extra == "wine":
        s.flag(-x - 6, y + 12, 7, 60, "#e8b658", "酒")
        for i in range(3):
            q = s.at(x * 0.35 + i * 13, y + 12, 8)
            p.circle(*q, 6.5, "#a8623c", "#5e3020", INK, 1)
            p.circle(q[0], q[1] - 5, 3.6, "#d83a2c", "#a02418", INK, 0.8)
    if extra == "stalls":
        for i, color in enumerate(("#d8583c", "#e8b658", "#4a86b0")):
            m = x + 4 - i * 2, -y + 14 + i * 40
            s.box(m[0] - 4, m[1] - 12, m[0] + 10, m[1] + 12, 7, 17, "#b98a56", width=0.8)
            s.face([(m[0] - 6, m[1] - 15, 34), (m[0] - 6, m[1] + 15, 34), (m[0] + 14, m[1] + 15, 26), (m[0] + 14, m[1] - 15, 26)], light(color, 0.15), color, INK, 1)
            for k in range(4):
                q = s.at(m[0] + 6, m[1] - 8 + k * 5, 20)
                p.circle(*q, 2.8, ("#ffd24a", "#e03020", "#8ac04a", "#f0904a")[k], None, INK, 0.6)
    if extra == "logs":
        for i, (c, z) in enumerate(((0, 0), (1, 0), (2, 0), (3, 0), (0.5, 1), (1.5, 1), (2.5, 1), (1, 2), (2, 2))):
            far, near = s.at(x + 8 - c * 0, -y + 8 + c * 12, 12 + z * 10), s.at(x + 16, -y + 8 + c * 12, 12 + z * 10)
            p.line("M%g,%g L%g,%g" % (*far, *near), INK, 12.5)
            p.line("M%g,%g L%g,%g" % (*far, *near), "#8a5a30", 10.5)
            p.circle(near[0], near[1], 5.4, "#f2d49c", "#c8935a", INK, 0.9)
            p.circle(near[0], near[1], 2.4, None, None, "#a06a38", 0.9)
    if extra == "fire":
        s.box(x - 34, -y + 10, x - 16, -y + 28, 40, 86, "#8a7468")
        q = s.at(x - 25, -y + 19, 88)
        for i in range(4):
            p.circle(q[0] + i * 3, q[1] - 4 - i * 7, 5 + i * 2.2, "#f4ece0@%d" % (52 - i * 11), None, None)
        q = s.at(0, y, 20)
        p.glow(q[0], q[1], 26, "#ff8a2a", 0.75)
        s.box(x * 0.4, y + 6, x * 0.4 + 14, y + 13, 7, 14, "#5c5c66")
        s.box(x * 0.4 - 4, y + 5, x * 0.4 + 18, y + 14, 14, 18, "#7c7c88")
    if extra == "gifts":
        for i, color in enumerate(("#d83a2c", "#4a86b0", "#e8b658")):
            s.box(x * 0.25 + i * 17, y + 3, x * 0.25 + 12 + i * 17, y + 14, 7, 18 - i * 2, color, width=0.9)
    if extra == "stones":
        for i, j, z in ((0, 0, 0), (14, 0, 0), (28, 0, 0), (7, 0, 8), (21, 0, 8)):
            s.box(x * 0.2 + i, y + 4, x * 0.2 + 12 + i, y + 13, 7 + z, 14 + z, "#c9c2b4", width=0.8)
        s.line([(-x - 8, y + 6, 7), (-x + 14, y + 12, 60)], "#8a5a34", 3)
    if extra == "lions":
        for i in (-1, 1):
            s.box(i * 30 - 6, y + 6, i * 30 + 6, y + 15, 7, 14, STONE, width=0.8)
            q = s.at(i * 30, y + 11, 20)
            p.circle(q[0], q[1], 6, "#f2ead8", "#b9ac94", INK, 1)
            p.circle(q[0] - 2, q[1] - 6, 5, "#f8f2e4", "#cdbfa4", INK, 1)
            s.flag(i * (x + 4), y + 8, 7, 58, "#d8402c", "")
    if extra == "bamboo":
        for i in range(9):
            q = s.at(x + 9, -y + 6 + i * 11, 7)
            p.line("M%g,%g Q%g,%g %g,%g" % (*q, q[0] + 1, q[1] - 24, q[0] + 5 - i % 3 * 4, q[1] - 40 - i % 4 * 5), "#5f8f4a", 2)
            for k in range(4):
                p.line("M%g,%g L%g,%g" % (q[0] + 2, q[1] - 18 - k * 7, q[0] + (8 if k % 2 else -6), q[1] - 14 - k * 7), "#8ac05a", 1.9)
    return p


def rampart(s, x0, y0, x1, y1, h=46, thick=26):
    """A stretch of the city wall along x or y, with its battlements and courses of stone."""
    s.box(x0, y0, x1, y1, 0, h, "#a89c86")
    along = x1 - x0 > y1 - y0
    length = (x1 - x0) if along else (y1 - y0)
    spot = (lambda a, z: (x0 + a, y1, z)) if along else (lambda a, z: (x1, y0 + a, z))
    for row in range(1, 5):
        s.line([spot(0, row * h / 5), spot(length, row * h / 5)], "#6f6555@70", 0.8)
        for i in range(int(length / 24)):
            a = i * 24 + (12 if row % 2 else 0)
            if a < length:
                s.line([spot(a, (row - 1) * h / 5), spot(a, row * h / 5)], "#6f6555@60", 0.8)
    for i in range(int(length / 20)):
        a = i * 20 + 4
        if along:
            s.box(x0 + a, y1 - 5, x0 + a + 11, y1, h, h + 9, "#b9ac94", width=0.8)
        else:
            s.box(x1 - 5, y0 + a, x1, y0 + a + 11, h, h + 9, "#b9ac94", width=0.8)


def turret(s, x, y):
    s.box(x - 34, y - 34, x + 34, y + 34, 0, 58, "#a89c86")
    s.walls(x - 22, y - 22, x + 22, y + 22, 58, 24, RED, False)
    s.roof(x - 22, y - 22, x + 22, y + 22, 82, 26, TILE, 11)


def gate():
    """The great gate in the wall at the lower right, with the tower above it."""
    p = Pic(300, 262)
    s = Slant(p, 150, 180, "gate")
    s.box(-34, -88, 34, 88, 0, 66, "#b0a48c")
    for row in range(1, 6):
        s.line([(34, -88, row * 11), (34, 88, row * 11)], "#5e5546@60", 0.8)
    arch = [(34, -24, 0), (34, -24, 30)] + [(34, -24 * math.cos(i * math.pi / 10), 30 + 18 * math.sin(i * math.pi / 10)) for i in range(11)] + [(34, 24, 0)]
    s.face(arch, "#6b3a24", "#2a140e", INK, 2)
    s.line([(34, 0, 0), (34, 0, 48)], "#1a0c08", 1.6)
    for y in (-16, -8, 8, 16):
        for z in (10, 20, 30):
            q = s.at(34, y, z)
            p.circle(q[0], q[1], 1.8, "#ffe27a", GOLD_LOW, None)
    for i in range(9):
        s.box(29, -86 + i * 20, 34, -75 + i * 20, 66, 75, "#c4b8a0", width=0.8)
    for i in range(3):
        s.box(-32 + i * 24, 83, -21 + i * 24, 88, 66, 75, "#c4b8a0", width=0.8)
    s.walls(-20, -60, 20, 60, 66, 30, RED, False)
    s.roof(-20, -60, 20, 60, 96, 20, "#d09a2c", 14)
    s.walls(-13, -44, 13, 44, 106, 22, RED, False)
    s.roof(-13, -44, 13, 44, 128, 28, "#d09a2c", 13)
    for y in (-78, 78):
        s.flag(30, y, 66, 56, "#c8452f", "")
    return p


def advisor():
    """The advisor in his pavilion."""
    p = Pic(150, 170)
    s = Slant(p, 75, 124, "advisor")
    s.box(-36, -36, 36, 36, 0, 8, STONE)
    for x, y in ((-30, -30), (30, -30), (-30, 30)):
        s.line([(x, y, 8), (x, y, 60)], INK, 5)
        s.line([(x, y, 8), (x, y, 60)], light(RED, 0.1), 3.4)
    a, b = s.at(0, 0, 8)
    p.shape("M%g,%g Q%g,%g %g,%g L%g,%g Q%g,%g %g,%gZ" % (a - 15, b + 4, a - 13, b - 26, a - 6, b - 30, a + 6, b - 30, a + 13, b - 26, a + 15, b + 4), "#4f8a9a", "#2c5564", INK, 1.4)
    p.shape("M%g,%g L%g,%g L%g,%gZ" % (a - 5, b - 30, a + 5, b - 30, a, b - 18), PAPER, "#dcc79b", INK, 1)
    p.circle(a, b - 37, 9, "#f6d2ac", "#e0ac80", INK, 1.3)
    p.shape("M%g,%g Q%g,%g %g,%g L%g,%g L%g,%gZ" % (a - 9, b - 39, a, b - 44, a + 9, b - 39, a + 7, b - 52, a - 7, b - 52), "#3a4650", "#1e262c", INK, 1.2)
    p.shape("M%g,%g L%g,%g L%g,%gZ" % (a - 3, b - 31, a + 3, b - 31, a, b - 21), "#3a2a22", "#3a2a22", None)
    p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a + 10, b - 12, a + 12, b - 32, a + 22, b - 30, a + 28, b - 18, a + 10, b - 12), "#fbf6ea", "#cfd6d6", INK, 1.1)
    s.line([(30, 30, 8), (30, 30, 60)], INK, 5)
    s.line([(30, 30, 8), (30, 30, 60)], light(RED, 0.1), 3.4)
    s.roof(-31, -31, 31, 31, 60, 34, "#3f9a83", 12)
    return p


def pin():
    """The marker of the player's own place: a ring for his head with a point below."""
    p = Pic(64, 80)
    p.shape("M32,78 L18,54 Q4,46 4,31 C4,15 16,4 32,4 C48,4 60,15 60,31 Q60,46 46,54Z", "#ffe9a8", "#c8861a", INK, 2.2)
    p.circle(32, 31, 21, "#3a2a20", "#5a4030", INK, 1.6)
    return p


def mountain(p, r, x, y, size, color):
    """A steep hill as in ink paintings, (x, y) is the middle of its foot."""
    tilt = r.uniform(-0.15, 0.15) * size
    left = "M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g" % (x - size * 0.8, y, x - size * 0.42, y - size * 0.2, x - size * 0.32, y - size * 0.62, x - size * 0.2 + tilt, y - size * 1.12, x + tilt, y - size * 1.1)
    p.shape(left + " Q%g,%g %g,%g Q%g,%g %g,%gZ" % (x + size * 0.22 + tilt, y - size * 1.05, x + size * 0.3, y - size * 0.5, x + size * 0.45, y - size * 0.16, x + size * 0.85, y),
            dark(color, 0.06), light(color, 0.42), dark(color, 0.4), 1.3)
    for i in range(5):
        a, b = x + tilt + size * (0.02 + 0.07 * i), y - size * (1.0 - 0.13 * i)
        p.line("M%g,%g Q%g,%g %g,%g" % (a, b, a + size * 0.05, b + size * 0.2, a + size * r.uniform(0.02, 0.14), b + size * r.uniform(0.3, 0.5)), dark(color, 0.3) + "@45", 2.2)
        a = x - size * (0.05 + 0.08 * i)
        p.line("M%g,%g Q%g,%g %g,%g" % (a + tilt * 0.5, b + size * 0.1, a - size * 0.03, b + size * 0.2, a - size * 0.08, b + size * 0.36), light(color, 0.5) + "@50", 2)


def slabs(s, x0, y0, x1, y1, color, size=22):
    """A paved way."""
    s.face([(x0, y0), (x1, y0), (x1, y1), (x0, y1)], light(color, 0.1), color, "#a08a62", 2.4)
    for i in range(1, int((x1 - x0) / size)):
        s.line([(x0 + i * size, y0), (x0 + i * size, y1)], "#b59a6c@55", 0.9)
    for i in range(1, int((y1 - y0) / size)):
        s.line([(x0, y0 + i * size), (x1, y0 + i * size)], "#b59a6c@55", 0.9)
    for i in range(int((x1 - x0) * (y1 - y0) / size / size / 7)):
        a, b = x0 + s.r.randrange(max(1, int((x1 - x0) / size))) * size, y0 + s.r.randrange(max(1, int((y1 - y0) / size))) * size
        s.face([(a, b), (a + size, b), (a + size, b + size), (a, b + size)], s.r.choice(["#fff3d8@30", "#a8875a@20"]), None, None)


def blurred(w, h, radius, draw):
    """A layer whose shapes are soft; `draw` gets its picture."""
    from PIL import Image, ImageFilter
    soft = Pic(w, h, 1)
    draw(soft)
    image = Image.frombytes("RGBa", (w, h), bytes(soft.surface.get_data())).filter(ImageFilter.GaussianBlur(radius))
    return cairo.ImageSurface.create_for_data(bytearray(image.tobytes()), cairo.FORMAT_ARGB32, w, h)


def ground():
    """The map below the buildings."""
    w, h = MAP
    p = Pic(w, h, 1.25)
    s = Slant(p, *TOP, "map")
    r = s.r
    p.trace("M0,0 L%d,0 L%d,%d L0,%dZ" % (w, w, h, h))
    p.paint("#b4c98a", "#86a860", None)
    meadow = blurred(w, h, 26, lambda q: [q.circle(r.uniform(0, w), r.uniform(0, h), r.uniform(30, 110), r.choice(["#d6dc9a@40", "#6f9a52@40", "#e6d69a@32"]), None, None, ry=r.uniform(16, 44)) for _ in range(190)])
    p.c.set_source_surface(meadow, 0, 0)
    p.c.paint()

    # Mountains around both rear corners, in mist
    peaks = [(r.choice([r.uniform(-40, 700), r.uniform(1300, w + 40)]), r.uniform(30, 330)) for _ in range(80)]
    for x, y in sorted(peaks, key=lambda peak: peak[1]):
        edge = (abs(x - TOP[0]) - 250) / 1.74  # how far down the screen the moat begins
        if y < edge - 10:
            mountain(p, r, x, y, r.uniform(70, 120) * (0.7 + y / 500), mix("#a9c6c8", "#5f8f66", min(1, y / 260)))
    mist = blurred(w, h, 22, lambda q: [q.circle(r.choice([r.uniform(0, 640), r.uniform(1360, w)]), r.uniform(10, 230), r.uniform(60, 150), "#fffaf0@50", None, None, ry=15) for _ in range(34)])
    p.c.set_source_surface(mist, 0, 0)
    p.c.paint()

    # Rice fields before the wall
    for ox, oy, nx, ny in ((1150, 300, 3, 8), (300, 1150, 8, 3)):
        for i in range(nx):
            for j in range(ny):
                x, y = ox + i * 96, oy + j * 96
                color = r.choice(["#c8d070", "#a9c860", "#e0c860", "#8fbc64", "#a6d0c4"])
                s.face([(x, y), (x + 86, y), (x + 86, y + 86), (x, y + 86)], light(color, 0.15), color, "#8a7a4a", 1.6)
                for k in range(1, 8):
                    s.line([(x + k * 10.7, y + 4), (x + k * 10.7, y + 82)], dark(color, 0.18) + "@60", 1.6)

    # The moat with its banks, the ground inside and the streets
    out = 92
    for grow, color in ((out + 12, "#c9b487"), (out, dark(WATER, 0.12)), (out - 6, WATER), (34, "#c9b487"), (24, "#b9bf7c")):
        a, b = -grow, SIDE + grow
        s.face([(a, a), (b, a), (b, b), (a, b)], light(color, 0.12), color, dark(color, 0.35), 1.6)
    for _ in range(230):
        t, q = r.uniform(-80, SIDE + 80), r.uniform(42, 80)
        x, y = r.choice([(t, SIDE + q), (SIDE + q, t), (t, -q), (-q, t)])
        a, b = s.at(x, y)
        if r.random() < 0.3:
            p.circle(a, b, 6, "#7fb86a", "#4f9058", "#3f7048", 0.8, ry=3.4)
            if r.random() < 0.4:
                p.circle(a + 2, b - 4, 3, "#ffd0dc", "#f08aa8", None)
        else:
            p.line("M%g,%g Q%g,%g %g,%g" % (a - 13, b, a, b - 4, a + 13, b), "#ffffff@50", 1.5)
    s.face([(0, 0), (SIDE, 0), (SIDE, SIDE), (0, SIDE)], "#c3cb88", "#a9bd72", INK, 1)
    lanes = ((275, 18), (537, 34), (795, 18))
    for c, half in lanes:
        slabs(s, c - half, 0, c + half, SIDE, EARTH, 17)
    for c, half in lanes:
        slabs(s, 0, c - half, SIDE, c + half, EARTH, 17)
    slabs(s, SIDE, 537 - 30, SIDE + 118, 537 + 30, "#c8b48a", 15)  # the bridge at the gate
    for y in (504, 566):
        s.box(SIDE, y, SIDE + 118, y + 5, 0, 12, STONE, width=0.9)
    slabs(s, SIDE + 118, 537 - 24, SIDE + 700, 537 + 24, "#d8bc88", 24)

    # Courts around the great buildings, and their shadows
    for (x, y), (a, b), *_ in PLACES.values():
        slabs(s, x - a / 2 - 27, y - b / 2 - 27, x + a / 2 + 27, y + b / 2 + 27, "#e6d2a8", 18)

    def shade(q):
        t = Slant(q, *TOP)
        for (x, y), (a, b), _, _, floors, _, _ in PLACES.values():
            k = 40 + 26 * min(floors, 4)
            t.face([(x - a / 2, y - b / 2), (x + a / 2 + k, y - b / 2 - k * 0.3), (x + a / 2 + k, y + b / 2 - k * 0.3), (x + a / 2 + 16, y + b / 2 + 18), (x - a / 2 - 10, y + b / 2 + 18)], "#2a2440@46", None, None)
        t.face([(0, 0), (SIDE, 0), (SIDE, 60), (60, 60), (60, SIDE), (0, SIDE)], "#2a2440@34", None, None)
    p.c.set_source_surface(blurred(w, h, 7, shade), 0, 0)
    p.c.paint()

    # What stands on the ground, from the rear to the front
    things = []
    corners = [(0, 0), (SIDE, 0), (0, SIDE), (SIDE, SIDE)]
    stretch = 179
    for i in range(6):
        a, b = i * stretch, (i + 1) * stretch
        things += [(a - SIDE * 2, lambda a=a, b=b: rampart(s, a, -13, b, 13)), (a - SIDE * 2, lambda a=a, b=b: rampart(s, -13, a, 13, b))]
        things += [(a + SIDE + 200, lambda a=a, b=b: rampart(s, a, SIDE - 13, b, SIDE + 13)), (a + SIDE + 200, lambda a=a, b=b: rampart(s, SIDE - 13, a, SIDE + 13, b))]
    for x, y in corners:
        things.append((x + y + (SIDE if x + y else -SIDE * 2) + 10, lambda x=x, y=y: turret(s, x, y)))
    taken = [(x, y, max(a, b) / 2 + 42) for (x, y), (a, b), *_ in PLACES.values()]

    def free(x, y, room):
        return all(abs(x - u) > half + room or abs(y - v) > half + room for u, v, half in taken) and \
            all(abs(x - c) > half + room * 0.8 and abs(y - c) > half + room * 0.8 for c, half in lanes)
    # Two quarters of homes and a garden with a pond
    for px, py in ((672, 920), (920, 920), (920, 672)):
        for i in range(3):
            for j in range(3):
                x, y = px - 78 + i * 78, py - 76 + j * 76
                built = any(abs(x - u) < a / 2 + 52 and abs(y - v) < b / 2 + 50 for (u, v), (a, b), *_ in PLACES.values())
                if r.random() < 0.86 and not built:
                    color = r.choice([TILE, "#7a6a5c", "#5f7f86", "#96604a"])
                    things.append((x + y, lambda x=x, y=y, c=color: s.house(x, y, 50, 42, c)))
                    taken.append((x, y, 30))
    pond = (405, 920)

    def garden():
        x, y = s.at(*pond)
        p.circle(x, y, 104, "#d8caa0", "#a89468", "#7a6a48", 1.6, ry=56)
        p.circle(x, y, 95, "#9fd0d0", "#5f9fae", "#4a7a86", 1.4, ry=49)
        for _ in range(22):
            a, q = r.uniform(0, 2 * math.pi), r.uniform(0.3, 0.9)
            u, v = x + 90 * q * math.cos(a), y + 44 * q * math.sin(a)
            p.circle(u, v, 6.5, "#86c070", "#4f9058", "#3f7048", 0.8, ry=3.6)
            if r.random() < 0.5:
                p.circle(u, v - 4, 3.4, "#ffe0e8", "#f08aa8", "#c0607a", 0.5)
        s.box(pond[0] - 28, pond[1] - 28, pond[0] + 28, pond[1] + 28, 0, 6, STONE)
        for u, v in ((-20, -20), (20, -20), (-20, 20), (20, 20)):
            s.line([(pond[0] + u, pond[1] + v, 6), (pond[0] + u, pond[1] + v, 36)], RED, 3.4)
        s.roof(pond[0] - 20, pond[1] - 20, pond[0] + 20, pond[1] + 20, 36, 28, JADE, 11)
    things.append((sum(pond) - 60, garden))
    taken += [(pond[0], pond[1], 96), (672, 672, 74)]

    def plaza():
        x, y = 672, 672
        slabs(s, x - 84, y - 84, x + 84, y + 84, "#eadab4", 21)
        a, b = s.at(x, y)
        for k, color in ((62, "#cdb07a"), (52, "#f0e2c0"), (34, "#cdb07a"), (27, "#f0e2c0")):
            p.circle(a, b, k * 1.2, color, color, "#a08a62", 1, ry=k * 0.69)
    things.append((400, plaza))
    for _ in range(900):  # trees along the streets and in the yards
        x, y = r.uniform(34, SIDE - 34), r.uniform(34, SIDE - 34)
        if free(x, y, 9):
            taken.append((x, y, 7))
            kind = r.choice(["leaf", "leaf", "dark", "peach", "peach", "gold"])
            things.append((x + y, lambda x=x, y=y, k=kind, z=r.uniform(0.75, 1.1): s.tree(x, y, z, k)))
    for _ in range(700):  # woods outside
        a, b = r.uniform(0, w), r.uniform(110, h + 20)
        x = ((a - TOP[0]) / 0.866 + (b - TOP[1]) * 2) / 2
        y = (b - TOP[1]) * 2 - x
        far = max(-x, -y, x - SIDE, y - SIDE)
        road = x > SIDE and abs(y - 537) < 50
        fields = (1140 < x < 1450 and 290 < y < 1080) or (290 < x < 1080 and 1140 < y < 1450)
        if far > 116 and not road and not fields:
            things.append((x + y - (SIDE * 2 if min(x, y) < 0 else -SIDE), lambda x=x, y=y, k=r.choice(["leaf", "dark", "dark", "leaf", "peach"]), z=r.uniform(0.9, 1.5): s.tree(x, y, z, k)))

    def walker(x, y, color):
        a, b = s.at(x, y)
        p.circle(a + 2, b, 4.5, "#20301c@40", None, None, ry=2)
        p.shape("M%g,%g Q%g,%g %g,%gZ" % (a - 3.6, b, a, b - 18, a + 3.6, b), light(color, 0.1), color, INK, 0.8)
        p.circle(a, b - 12, 2.6, "#f6d2ac", None, INK, 0.7)
    for _ in range(120):
        c, half = r.choice(lanes)
        t, q = r.uniform(30, SIDE - 30), c + r.uniform(-half + 6, half - 6)
        x, y = r.choice([(t, q), (q, t)])
        things.append((x + y, lambda x=x, y=y, k=r.choice(["#c8452f", "#3f7f9a", "#e0b04a", "#6f9a4c", "#f0e8d8", "#8a5a9a"]): walker(x, y, k)))
    for _, draw in sorted(things, key=lambda thing: thing[0]):
        draw()

    # Warm light from the upper left, a cool rim
    p.glow(520, 60, 1000, "#ffe6a8", 0.34)
    rim = cairo.RadialGradient(w / 2, h / 2, 640, w / 2, h / 2, 1240)
    rim.add_color_stop_rgba(0, 0.12, 0.16, 0.3, 0)
    rim.add_color_stop_rgba(1, 0.12, 0.16, 0.3, 0.5)
    p.c.set_source(rim)
    p.c.paint()
    return p


def spots():
    """Name, picture, and the place of its middle on the map counted from the lower left, for the layout."""
    s = Slant(None, *TOP)
    for name, ((x, y), (a, b), *_) in PLACES.items():
        p = building(name)
        u, v = s.at(x, y)
        yield name, p, (u, MAP[1] - (v + (a + b + 44) * 0.25 + 2 - p.h / 2))
    for name, p, (x, y), foot in (("wall_1", gate(), (SIDE, 537), 82), ("Tipman_1", advisor(), (672, 672), 46)):
        u, v = s.at(x, y)
        yield name, p, (u, MAP[1] - (v + foot - p.h / 2))
