#!/usr/bin/env python3
"""The seven battlefields, drawn along the cells of the field, and the walls at its ends. Run from the repo's root.

On the ground x runs to the right and down, y to the left and down: the columns of the field run against y, its rows against x."""
import os

from city import Slant, blurred, mountain, rampart, turret
from kit import *
from views import pine

MAP = (2240, 1475)
CENTRE = (1075, 860)  # between the two armies, in the middle row
ALONG, ACROSS = (-0.8925, 0.4509), (0.8963, 0.4437)
LENGTH, WIDTH = 1500, 560  # of the trodden ground

# ground above and below, road, mountains, trees with their share, and what else there is
MOODS = {
    1: ("#bccb84", "#86a85c", "#e2cf9c", "#5f8f66", ["leaf", "leaf", "dark", "peach"], "tents"),
    2: ("#dcc890", "#b39a5c", "#ecd9ac", "#a08a5c", ["gold", "gold", "leaf"], "stubble"),
    3: ("#93ab6c", "#5c7d4c", "#c4b482", "#3f6f5a", ["dark", "dark", "leaf"], "wood"),
    4: ("#dcb98c", "#b08a5c", "#ecd2a6", "#a8744c", ["gold"], "rocks"),
    5: ("#f0f4f5", "#c3d2da", "#dfe4e2", "#8fa8b8", ["snow"], "snow"),
    6: ("#b9a07c", "#7c6450", "#cdb08a", "#6a4a44", ["burnt"], "fires"),
    7: ("#a9c492", "#6f9a7c", "#d9cda0", "#4f8a86", ["leaf", "dark", "peach"], "water"),
}


class Field(Slant):
    def at(self, x, y, z=0):
        return self.x + x * ACROSS[0] + y * ALONG[0], self.y + x * ACROSS[1] + y * ALONG[1] - z * 0.92

    def ground(self, a, b):
        """Where on the ground a point of the picture lies."""
        a, b = a - self.x, b - self.y
        whole = ACROSS[0] * ALONG[1] - ALONG[0] * ACROSS[1]
        return (a * ALONG[1] - b * ALONG[0]) / whole, (b * ACROSS[0] - a * ACROSS[1]) / whole


def rock(p, r, x, y, s, color="#c4bcae"):
    p.circle(x + s * 0.2, y + s * 0.08, s * 1.15, "#20242c@38", "#20242c@14", None, ry=s * 0.36)
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - s, y, x - s * .7, y - s * .55, x - s * .1, y - s * r.uniform(.8, 1.1), x + s * .5, y - s * .7, x + s, y - s * .1, x + s * .5, y + s * .14),
            light(color, 0.2), dark(color, 0.3), INK, 1.4)
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - s * .1, y - s * .8, x + s * .5, y - s * .7, x + s * .4, y, x - s * .2, y - s * .1), dark(color, 0.22) + "@70", dark(color, 0.3) + "@50", None)


def bare(p, x, y, s, color="#3a2c2a"):
    """A burnt tree."""
    p.circle(x + 5 * s, y, 13 * s, "#1a1418@40", None, None, ry=4 * s)
    for a, b, c, d, w in ((0, 0, -1, -26, 4.6), (-1, -14, -11, -27, 2.4), (-1, -20, 9, -34, 2.4), (-1, -26, -5, -40, 1.8), (5, -28, 12, -28, 1.4)):
        p.line("M%g,%g L%g,%g" % (x + a * s, y + b * s, x + c * s, y + d * s), color, w * s)


def white_pine(p, x, y, s):
    p.circle(x + 6 * s, y + 1, 13 * s, "#28405a@36", None, None, ry=4.4 * s)
    pine(p, x, y, s, "#4a6a66")
    for i, half in enumerate((4, 6.5, 9)):
        top = y - (32 - i * 9) * s
        p.shape("M%g,%g L%g,%g Q%g,%g %g,%gZ" % (x, top - 6 * s, x + half * s * .9, top + 3 * s, x, top - s, x - half * s * .9, top + 3 * s), "#ffffff", "#dfeaf0", None)


def tent(s, x, y, color, word):
    """A round tent with its banner."""
    a, b = s.at(x, y)
    p = s.p
    p.circle(a + 8, b + 2, 50, "#20242c@40", "#20242c@10", None, ry=20)
    p.shape("M%g,%g L%g,%g Q%g,%g %g,%g L%g,%gZ" % (a - 42, b - 4, a - 38, b - 30, a, b - 42, a + 38, b - 30, a + 42, b - 4), light("#efe2c4", 0.2), "#c9b48a", INK, 1.6)
    p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a - 42, b - 4, a, b + 14, a + 42, b - 4, a, b - 2, a - 42, b - 4), "#c9b48a", "#a8905e", INK, 1.2)
    p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (a - 45, b - 27, a - 20, b - 50, a, b - 74, a + 20, b - 50, a + 45, b - 27, a, b - 14, a - 45, b - 27), light(color, 0.2), dark(color, 0.25), INK, 1.6)
    for k in (-22, 0, 22):
        p.line("M%g,%g Q%g,%g %g,%g" % (a, b - 72, a + k * .5, b - 48, a + k, b - 21 + abs(k) * .1), dark(color, 0.4) + "@70", 1.3)
    p.shape("M%g,%g Q%g,%g %g,%g L%g,%gZ" % (a - 9, b + 4, a - 7, b - 22, a, b - 25, a + 9, b + 4), "#5a3426", "#24120e", INK, 1.2)
    s.flag(x + 44, y - 8, 0, 84, color, word)


def field(number):
    top, low, road, hill, trees, extra = MOODS[number]
    w, h = MAP
    p = Pic(w, h, 1)
    s = Field(p, *CENTRE, "field%d" % number)
    r = s.r
    p.trace("M0,0 L%d,0 L%d,%d L0,%dZ" % (w, w, h, h))
    p.paint(top, low, None)

    def soft(radius, draw):
        p.c.set_source_surface(blurred(w, h, radius, draw), 0, 0)
        p.c.paint()
    soft(26, lambda q: [q.circle(r.uniform(0, w), r.uniform(0, h), r.uniform(40, 130), r.choice([light(top, 0.35) + "@40", dark(low, 0.18) + "@34", road + "@34"]), None, None,
                                 ry=r.uniform(18, 50)) for _ in range(200)])

    # The ground on which they fight: a broad way from one army to the other, worn by feet and wheels
    def outline(half, wave):
        a = [(-half + r.uniform(-wave, wave), -LENGTH + i * 100) for i in range(int(LENGTH / 50) + 1)]
        b = [(half + r.uniform(-wave, wave), -LENGTH + i * 100) for i in range(int(LENGTH / 50) + 1)]
        return a + b[::-1]

    def way(q):
        t = Field(q, *CENTRE)
        t.face(outline(WIDTH / 2, 16), road + "@80", None, None)
        t.face(outline(WIDTH / 3.4, 20), light(road, 0.25) + "@50", None, None)
    soft(20, way)
    for track in (-118, -86, 70, 102):
        points = [(track + 9 * math.sin(i / 3 + track), -LENGTH + i * 60) for i in range(int(LENGTH / 30))]
        s.line(points, dark(road, 0.22) + "@26", 7)
        s.line([(x + 2, y) for x, y in points], light(road, 0.4) + "@40", 2)
    for _ in range(340):  # trodden spots, pebbles and tufts
        x, y = r.uniform(-WIDTH, WIDTH), r.uniform(-LENGTH, LENGTH)
        a, b = s.at(x, y)
        if abs(x) < WIDTH / 2.3:
            p.circle(a, b, r.uniform(3, 9), dark(road, 0.2) + "@26", None, None, ry=r.uniform(1.4, 3.4))
            if r.random() < 0.3:
                p.circle(a + 9, b + 3, 3.4, light(road, 0.3), dark(road, 0.3), dark(road, 0.5), 0.8, ry=2.4)
        else:
            k = r.uniform(0.9, 1.6)
            for d in (-4, -1.5, 1.5, 4):
                p.line("M%g,%g Q%g,%g %g,%g" % (a, b, a + d * k * .5, b - 6 * k, a + d * 1.5 * k, b - 10 * k), dark(low, 0.16) + "@80", 1.7)

    if extra == "water":
        def river(q, grow, color):
            q.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g L%g,%gZ" % (w * .52 - grow, h + 10, w * .66, h * .8 - grow, w * .8, h * .75 - grow, w * .94, h * .68 - grow, w + 10, h * .5 - grow, w + 10, h + 10), color, color, None)
        soft(5, lambda q: river(q, 16, "#e6dcb4"))
        river(p, 0, "#7fbcc6")
        soft(14, lambda q: river(q, -34, "#4f93ac@80"))
        for _ in range(60):
            a, b = r.uniform(w * .6, w), r.uniform(h * .66, h)
            if b > h * (1.42 - .78 * a / w) + 20:
                p.line("M%g,%g Q%g,%g %g,%g" % (a - 22, b, a, b - 5, a + 22, b), "#e6f6fa@70", 1.8)

    things = []
    for _ in range(46):  # hills behind the field
        a, b = r.uniform(-40, w * .62), r.uniform(30, 440)
        x, _y = s.ground(a, b)
        if x < -WIDTH / 2 - 200 - b * .5:
            things.append((b - 400, lambda a=a, b=b, size=r.uniform(90, 160): mountain(p, r, a, b, size, mix(hill, top, 0.5 - b / 900))))

    def stand(a, b):
        kind = r.choice(trees)
        if kind == "snow":
            return white_pine(p, a, b, r.uniform(1.8, 2.9))
        if kind == "burnt":
            return bare(p, a, b, r.uniform(1.3, 2.1))
        s.tree(*s.ground(a, b), r.uniform(1.5, 2.4), kind)
    wanted = {"wood": 150, "rocks": 26, "fires": 60, "stubble": 46}.get(extra, 84)
    placed = []
    for _ in range(4000):
        if len(placed) == wanted:
            break
        a, b = r.uniform(-10, w + 10), r.uniform(60, h + 50)
        x, _y = s.ground(a, b)
        wet = extra == "water" and b > h * (1.42 - .78 * a / w) - 50
        if abs(x) > WIDTH / 2 + 34 and not wet and all(abs(a - u) + 2 * abs(b - v) > 46 for u, v in placed):
            placed.append((a, b))
            things.append((b, lambda a=a, b=b: stand(a, b)))
    for _ in range({"rocks": 60, "snow": 24, "fires": 26}.get(extra, 14)):
        a, b = r.uniform(0, w), r.uniform(60, h)
        if abs(s.ground(a, b)[0]) > WIDTH / 2 + 10:
            color = {"rocks": "#d09a6a", "snow": "#cfd8e0", "fires": "#8a7a70"}.get(extra, "#c4bcae")
            things.append((b, lambda a=a, b=b, size=r.uniform(12, 66 if extra == "rocks" else 30), c=color: rock(p, r, a, b, size, c)))
    for x, y, color, word in ((352, 560, "#3f7f9a", "汉"), (356, 690, "#3f7f9a", "汉"), (-350, -790, "#c8452f", "魏"), (-352, -920, "#c8452f", "魏")):  # both camps
        things.append((s.at(x, y)[1], lambda x=x, y=y, c=color, k=word: tent(s, x, y, c, k)))
    if extra == "fires":
        for _ in range(13):
            a, b = r.uniform(0, w), r.uniform(80, h)
            if abs(s.ground(a, b)[0]) > WIDTH / 2 + 20:
                things.append((b, lambda a=a, b=b: fire(p, a, b, r.uniform(0.8, 1.5))))
    for _, draw in sorted(things, key=lambda thing: thing[0]):
        draw()

    p.glow(560, 80, 1100, "#ffe6a8" if extra != "snow" else "#ffffff", 0.3)
    rim = cairo.RadialGradient(w / 2, h / 2, 740, w / 2, h / 2, 1420)
    rim.add_color_stop_rgba(0, 0.1, 0.13, 0.24, 0)
    rim.add_color_stop_rgba(1, 0.1, 0.13, 0.24, 0.55)
    p.c.set_source(rim)
    p.c.paint()
    return p


def fire(p, x, y, s):
    p.glow(x, y - 14 * s, 60 * s, "#ff9a3c", 0.5)
    for k, color in ((1, "#e8502a"), (0.66, "#ffa030"), (0.36, "#fff0a0")):
        p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (x - 13 * s * k, y, x - 12 * s * k, y - 20 * s * k, x + 2 * s * k, y - 42 * s * k, x + 4 * s * k, y - 24 * s * k, x + 10 * s * k, y - 22 * s * k,
                                                                 x + 17 * s * k, y - 6 * s * k, x + 11 * s * k, y), color, None, None)


def wall():
    """A city wall across the field, with its gate."""
    p = Pic(520, 420)
    s = Field(p, 260, 270, "wall")
    p.c.push_group()
    s.face([(-238, 0), (250, 0), (262, 34), (-228, 34)], "#20242c@55", None, None)
    p.c.pop_group_to_source()
    p.c.paint_with_alpha(0.6)
    rampart(s, -236, -22, -70, 22, 74)
    s.box(-72, -30, 72, 30, 0, 92, "#b0a48c")
    for row in range(1, 7):
        s.line([(-72, 30, row * 13), (72, 30, row * 13)], "#5e5546@60", 0.9)
    arch = [(-27, 30, 0), (-27, 30, 36)] + [(-27 * math.cos(i * math.pi / 10), 30, 36 + 20 * math.sin(i * math.pi / 10)) for i in range(11)] + [(27, 30, 0)]
    s.face(arch, "#6b3a24", "#2a140e", INK, 2.2)
    s.line([(0, 30, 0), (0, 30, 55)], "#1a0c08", 1.8)
    for x in (-18, -8, 8, 18):
        for z in (12, 24, 36):
            p.circle(*s.at(x, 30, z), 2.2, "#ffe27a", GOLD_LOW, None)
    for i in range(7):
        s.box(-70 + i * 21, 25, -58 + i * 21, 30, 92, 102, "#c4b8a0", width=0.8)
    s.walls(-52, -20, 52, 20, 92, 34, RED, False)
    s.roof(-52, -20, 52, 20, 126, 34, "#4f6f78", 15)
    rampart(s, 70, -22, 236, 22, 74)
    for x in (-150, 150):
        s.flag(x, 10, 74, 66, "#c8452f")
    return p


def arena():
    """The ring in the drill ground, with drums and banners around it."""
    w, h = 1140, 720
    p = Pic(w, h, PIXELS)
    s = Field(p, w / 2, 330, "arena")
    r = s.r
    p.trace("M0,0 L%d,0 L%d,%d L0,%dZ" % (w, w, h, h))
    p.paint("#e6cf9c", "#a98652", None)
    for _ in range(260):
        x, y = r.uniform(0, w), r.uniform(0, h)
        p.circle(x, y, r.uniform(10, 60), r.choice(["#fff0c8@16", "#7a5a34@12"]), None, None, ry=r.uniform(4, 18))
    for i, (color, low) in enumerate((("#8a7a62", "#5e5040"), ("#d8c8a4", "#b7a37c"), ("#efe2c2", "#cdb98e"))):
        p.circle(w / 2, 430 - i * 9, 540 - i * 26, color, low, INK, 2, ry=236 - i * 14)
    for k in (360, 250, 130):
        p.circle(w / 2, 412, k, None, None, "#c08a4a@70", 4, ry=k * 0.4)
    p.circle(w / 2, 412, 92, "#c8452f@40", "#8f2a1d@40", "#8f2a1d@80", 3, ry=38)
    p.text("武", w / 2, 412, 62, "#8f2a1d@80")
    for i in range(15):  # banners along the far side
        x = 40 + i * 76
        y = 176 - 66 * math.sin(math.pi * i / 14)
        color = ["#c8452f", "#3f7f9a", "#d9a021"][i % 3]
        p.line("M%g,%g L%g,%g" % (x, y + 96, x, y - 34), INK, 5)
        p.line("M%g,%g L%g,%g" % (x, y + 96, x, y - 34), "#8a5a34", 3)
        p.shape("M%g,%g L%g,%g Q%g,%g %g,%g L%g,%g Q%g,%g %g,%gZ" % (x + 2, y - 30, x + 40, y - 30, x + 46, y, x + 38, y + 34, x + 20, y + 22, x + 8, y + 36, x + 2, y + 30),
                light(color, 0.12), dark(color, 0.25), INK, 1.4)
        p.text("战" if i % 2 else "武", x + 20, y - 6, 22, "#fff3df")
    for x in (70, w - 70):
        p.circle(x + 6, 286, 52, "#20242c@40", None, None, ry=14)
        p.rect(x - 40, 212, 80, 70, 10, "#c8452f", "#8f2a1d", INK, 2)
        p.circle(x, 212, 42, "#fbf0d4", "#d8c398", INK, 2, ry=15)
        for d in (-30, -10, 10, 30):
            p.circle(x + d, 232, 3, GOLD, GOLD_LOW, None)
    p.glow(w / 2, 120, 700, "#ffe6a8", 0.35)
    rim = cairo.RadialGradient(w / 2, h / 2, 340, w / 2, h / 2, 720)
    rim.add_color_stop_rgba(0, 0.1, 0.08, 0.1, 0)
    rim.add_color_stop_rgba(1, 0.1, 0.08, 0.1, 0.6)
    p.c.set_source(rim)
    p.c.paint()
    return p


RED = "#b8402f"

if __name__ == "__main__":
    from PIL import Image
    os.makedirs("res/fighting_Map_jpg", exist_ok=True)
    for number in MOODS:
        picture = field(number)
        image = Image.frombuffer("RGBA", MAP, bytes(picture.surface.get_data()), "raw", "BGRA", 0, 1)
        image.convert("RGB").save("res/fighting_Map_jpg/fighting_map%d.jpg" % number, quality=84)
    ring = arena()
    image = Image.frombuffer("RGBA", (ring.surface.get_width(), ring.surface.get_height()), bytes(ring.surface.get_data()), "raw", "BGRA", 0, 1)
    image.convert("RGB").save("res/main_pvp_bkg.jpg", quality=86)
    with open("res/main_pvp_bkg.frames", "w") as file:
        file.write("picture main_pvp_bkg.jpg\nscale %g\npart main_pvp_bkg.png 0 0 %d %d\n" % (PIXELS, image.width, image.height))
    wall().surface.write_to_png("res/fighting_wall.png")
    with open("res/fighting_wall.frames", "w") as file:
        file.write("scale %g\npart fighting_wall.png 0 0 780 630\n" % PIXELS)
