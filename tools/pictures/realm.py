"""The world map: the land and who borders on whom, cities, clouds and arrows, gold mines and the fiefs around a city.
Run from the repo's root; it also writes the layouts that hold their places."""
import numpy as np
from PIL import Image, ImageDraw, ImageFilter

from city import *
import views
from sheets import pack, view, write_list

W, H, WIDE = 1920, 1280, 1.48
# Capitals lie around the middle like three petals, border cities between them, inner cities beyond: city: (degrees, distance)
PLACES = {19: (0, 0), 18: (155, 182), 21: (35, 182), 20: (275, 176), 5: (95, 318), 4: (215, 330), 3: (335, 330), 10: (155, 372), 7: (35, 372), 9: (275, 352),
          13: (106, 500), 15: (213, 505), 11: (333, 505)}
KINDS = {3: 1, 4: 1, 5: 1, 7: 2, 9: 2, 10: 2, 11: 3, 13: 3, 15: 3, 18: 4, 20: 4, 21: 4, 19: 5}
CLOUDS = (11, 13, 15, 18, 19, 20, 21)
MINES = {2: (-118, 64), 3: (118, 64), 8: (15, 0), 9: (11, 0), 10: (13, 0)}  # two beside the middle, the others with a city
BORDERS = [tuple(int(n) for n in line.split("\t")[1:3]) for line in open("src/game/config/Data/battle/WarCityRela.tsv", encoding="utf-8").read().splitlines()[1:]]


def place(city):
    a, r = PLACES[city]
    return 960 + WIDE * r * math.cos(math.radians(a)), 640 - r * math.sin(math.radians(a))


def lands():
    """For every pixel the city whose land it is; 0 is sea or highland."""
    y, x = np.mgrid[0:H, 0:W].astype(float)
    u = x + 15 * np.sin(y / 41 + 1) + 9 * np.sin(y / 17 + x / 53) + 5 * np.sin(x / 11 + y / 23)
    v = y + 13 * np.sin(x / 47 + 2) + 8 * np.sin(x / 19 - y / 37) + 4 * np.sin(y / 9 + x / 29)
    a, b = (u - 960) / WIDE, 640 - v
    r, turn = np.hypot(a, b), np.degrees(np.arctan2(b, a)) % 360

    def near(middle, half):
        return np.abs((turn - middle + 180) % 360 - 180) < half
    land = np.zeros((H, W), int)
    for capital, border, beyond, middle, inner in ((5, 10, 13, 95, 18), (4, 9, 15, 215, 20), (3, 7, 11, 335, 21)):
        land[near(middle, 61) & (r < 415)] = capital
        land[near(PLACES[beyond][0], 33) & (r >= 415) & (r < 604)] = beyond
    for border in (10, 9, 7):
        land[near(PLACES[border][0], np.clip((r - 246) / 190, 0, 1) * 33) & (r < 452) & (r > 246)] = border
    for inner in (18, 21, 20):
        land[near(PLACES[inner][0], 60.5) & (r < 248)] = inner
    land[r < 112] = 19
    return whole(land)


def whole(land):
    """Each city's land in one piece: what hangs on it by a thread, or lies apart, goes to a neighbour."""
    for city in PLACES:
        mask = Image.fromarray(((land == city) * 255).astype(np.uint8))
        for _ in range(3):
            mask = mask.filter(ImageFilter.MinFilter(9))
        ImageDraw.floodfill(mask, tuple(int(n) for n in place(city)), 128)
        mask = mask.point(lambda value: 255 * (value == 128))
        for _ in range(3):
            mask = mask.filter(ImageFilter.MaxFilter(9))
        land[(land == city) & (np.asarray(mask) == 0)] = -1
    while (land < 0).any():
        left = (land < 0).sum()
        for step, axis in ((1, 0), (-1, 0), (1, 1), (-1, 1)):
            near = np.roll(land, step, axis)
            land = np.where((land < 0) & (near > 0), near, land)
        if (land < 0).sum() == left:
            land[land < 0] = 0
    return land


def soft(mask, radius):
    return np.asarray(Image.fromarray((mask * 255).astype(np.uint8)).filter(ImageFilter.GaussianBlur(radius))) / 255


def clouded(seed, size):
    """Soft spots, from 0 to 1."""
    rough = np.random.default_rng(seed).random((H // size + 2, W // size + 2))
    return np.asarray(Image.fromarray((rough * 255).astype(np.uint8)).resize((W, H), Image.BICUBIC)) / 255


def ground(land):
    solid = soft(land > 0, 1.2)
    y, x = np.mgrid[0:H, 0:W].astype(float)
    tone = lambda color: np.array(rgba(color)[:3])
    fields, patches = clouded(3, 90), clouded(4, 26)
    sea = np.clip(((x - 960) / 960 + (y - 640) / 640 * 0.8 + 0.02 + 0.32 * fields + 0.05 * patches) * 90, 0, 1)
    earth = tone("#b9c383") * (1 - fields[..., None]) + tone("#dccf9a") * fields[..., None]
    earth = earth * (0.95 + 0.1 * patches[..., None])
    high = tone("#c2ae88") * (1 - patches[..., None] * 0.3) + tone("#9c8a6c") * patches[..., None] * 0.3
    water = tone("#7fb9c4") * (1 - fields[..., None] * 0.35) + tone("#4f93a8") * fields[..., None] * 0.35
    coast = np.maximum(soft(land > 0, 16), soft(sea < 0.5, 16))
    water = water + (tone("#d8efe8") - water) * np.clip(coast * 1.5, 0, 0.75)[..., None]
    high = high * (1 - np.clip(coast, 0, 0.5) * 0.25)[..., None]
    out = high * (1 - sea[..., None]) + water * sea[..., None]
    picture = out * (1 - solid[..., None]) + earth * solid[..., None]
    edge = np.zeros((H, W))
    for step in (1, 2):
        edge[:, step:] += land[:, step:] != land[:, :-step]
        edge[step:] += land[step:] != land[:-step]
    line = np.clip(soft(np.minimum(edge, 1), 0.8) * 1.3, 0, 0.8)[..., None]
    picture = picture * (1 - line) + tone("#5a4026") * line

    p = Pic(W, H, 1)
    data = np.zeros((H, W, 4), np.uint8)
    data[..., :3] = np.clip(picture[..., ::-1] * 255, 0, 255)
    data[..., 3] = 255
    p.c.set_source_surface(cairo.ImageSurface.create_for_data(bytearray(data.tobytes()), cairo.FORMAT_ARGB32, W, H), 0, 0)
    p.c.paint()

    for d in ("M300,470 C420,560 520,380 640,430 C760,480 800,700 900,705 C1010,710 1050,500 1170,470 C1300,440 1380,560 1640,520",
              "M330,700 C480,760 560,930 700,900 C860,860 900,930 1010,910 C1140,890 1230,840 1330,870 C1450,900 1560,770 1720,760"):
        for color, width in (("#5a8a90", 11), ("#8fc6cc", 8), ("#c2e4e2", 2)):  # the two great rivers
            p.line(d, color, width)
    r = random.Random(12)
    s = Slant(p, 0, 0, "realm")
    things = []
    spots = [place(c) for c in PLACES]

    def free(a, b, room):
        return all(abs(a - u) > room * 1.3 or abs(b - v) > room for u, v in spots)
    for a, b, n in ((610, 520, 5), (1300, 500, 4), (1010, 895, 0), (760, 400, 3), (660, 700, 4), (430, 640, 3), (1180, 700, 3), (300, 820, 4), (930, 250, 2), (1560, 930, 3), (850, 1010, 3)):
        for _ in range(n):
            things.append((a + r.uniform(-70, 70), b + r.uniform(-26, 26), r.uniform(26, 44), r.choice(["#7f9a78", "#8a9a86", "#6f8f7a"])))
    while len(things) < 150:
        a, b = r.uniform(0, W), r.uniform(30, H)
        if land[int(b), int(a)] == 0 and sea[int(b), int(a)] < 0.1:
            things.append((a, b, r.uniform(30, 62), r.choice(["#a8957a", "#94866e", "#b5a488"])))
    draws = [(b, lambda a=a, b=b, z=z, k=k: mountain(p, r, a, b, z, k)) for a, b, z, k in things if free(a, b - z / 2, 62)]
    for _ in range(2600):
        a, b = r.uniform(20, W - 20), r.uniform(40, H - 10)
        if land[int(b), int(a)] and free(a, b, 52) and clouded_at(fields, a, b) < 0.55:
            kind = r.choice(["leaf", "dark", "leaf", "peach" if land[int(b), int(a)] in (3, 9, 11) else "gold"])
            draws.append((b, lambda a=a, b=b, k=kind, z=r.uniform(0.34, 0.5): tree(p, s, a, b, z, k)))
    for _, draw in sorted(draws, key=lambda d: d[0]):
        draw()
    for _ in range(330):
        a, b = r.uniform(0, W), r.uniform(0, H)
        if land[int(b) % H, int(a)] == 0 and sea[int(b) % H, int(a)] > 0.9:
            p.line("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g" % (a - 12, b, a - 6, b - 5, a, b, a + 6, b + 5, a + 12, b), "#ffffff@45", 1.6)
    for a, b in ((1720, 1060), (1330, 1200), (1690, 330)):
        ship(p, a, b)
    rim = cairo.RadialGradient(W / 2, H / 2, 700, W / 2, H / 2, 1200)
    rim.add_color_stop_rgba(0, 0.16, 0.12, 0.1, 0)
    rim.add_color_stop_rgba(1, 0.16, 0.12, 0.1, 0.45)
    p.c.set_source(rim)
    p.c.paint()
    return p


def clouded_at(field, a, b):
    return field[int(b), int(a)]


def tree(p, s, a, b, size, kind):
    s.x, s.y = a, b
    s.tree(0, 0, size, kind)


def ship(p, x, y):
    p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - 26, y, x + 28, y, x + 18, y + 12, x - 18, y + 12), "#b5764a", "#6f4326", width=1.4)
    for a, h in ((-8, 34), (10, 28)):
        p.line("M%g,%g L%g,%g" % (x + a, y, x + a, y - h - 4), INK, 2)
        p.shape("M%g,%g Q%g,%g %g,%g L%g,%g Q%g,%g %g,%gZ" % (x + a - 2, y - h, x + a + 12, y - h * 0.5, x + a - 2, y - 4, x + a - 12, y - 4, x + a - 2, y - h * 0.5, x + a - 12, y - h), "#f6e2b8", "#d8b070", width=1.2)


def area(mask):
    """The land of a city in white, to be tinted: clear within, strong at its border."""
    inner = soft(mask, 13)
    alpha = soft(mask, 0.9) * np.clip(0.3 + 1.25 * (1 - inner), 0, 0.86)
    rows, columns = np.nonzero(mask)
    top, left, low, right = rows.min() - 2, columns.min() - 2, rows.max() + 3, columns.max() + 3
    top, left = max(top, 0), max(left, 0)
    alpha = (alpha[top:low, left:right] * 255).astype(np.uint8)
    image = Image.fromarray(np.stack([np.full_like(alpha, 255)] * 3 + [alpha], -1), "RGBA")
    return image.resize((image.width // 2, image.height // 2), Image.LANCZOS), (left + (right - left) / 2, top + (low - top) / 2, right - left, low - top)


def town(kind):
    """A walled city on the map; the greater, the taller its halls."""
    p = Pic(176, 136)
    p.c.scale(0.42, 0.42)
    side, roof, floors = {1: (200, "#c4503a", 2), 2: (150, "#4f7f98", 1), 3: (140, "#6f9a5a", 1), 4: (165, "#7a5f9a", 1), 5: (215, "#d8a22c", 3)}[kind]
    s = Slant(p, 210, 304 - side, kind)
    p.circle(212, 306 - side / 2, side * 0.98, "#20301c@50", "#20301c@18", None, ry=side * 0.54)
    s.face([(-8, -8), (side + 8, -8), (side + 8, side + 8), (-8, side + 8)], "#d8c494", "#c8b07c", INK, 1.6)
    rampart(s, 0, -8, side, 8, 30)
    rampart(s, -8, 0, 8, side, 30)
    if side > 150:
        for x, y in ((0.2, 0.75), (0.75, 0.2)):
            s.house(side * x, side * y, 40, 34, TILE)
    x = side * 0.45
    w = side * 0.2
    s.box(x - w - 8, x - w - 8, x + w + 8, x + w + 8, 0, 8, STONE)
    z = 8
    for floor in range(floors):
        k = w * (1 - floor * 0.22)
        s.walls(x - k, x - k, x + k, x + k, z, 24, "#c8563c" if kind in (1, 5) else "#d9a85c")
        s.roof(x - k, x - k, x + k, x + k, z + 24, 24, roof, 11)
        z += 36
    if side > 150:
        s.house(side * 0.78, side * 0.76, 38, 32, dark(roof, 0.1))
    rampart(s, 0, side - 8, side, side + 8, 32)
    rampart(s, side - 8, 0, side + 8, side, 32)
    s.box(side - 14, side * 0.5 - 24, side + 15, side * 0.5 + 24, 0, 44, "#b0a48c")
    s.roof(side - 12, side * 0.5 - 22, side + 12, side * 0.5 + 22, 44, 22, roof, 9)
    s.face([(side + 15, side * 0.5 - 9, 0), (side + 15, side * 0.5 + 9, 0), (side + 15, side * 0.5 + 9, 24), (side + 15, side * 0.5 - 9, 24)], "#3a2418", "#1e120c", INK, 1)
    return p


def cloud():
    """Hides a city that nobody can reach yet."""
    p = Pic(280, 170)
    puffs = ((58, 112, 34), (96, 82, 40), (146, 70, 46), (194, 86, 40), (228, 114, 32), (110, 118, 38), (164, 118, 40))
    for grow, tone in ((2.4, "#7f90a4"), (0, "#e6ecf2")):
        for x, y, q in puffs:
            p.circle(x, y, q + grow, tone, tone, None)
    for x, y, q in puffs:
        p.circle(x - 3, y - 4, q * 0.82, "#ffffff", "#f2f6f8", None)
    for x, y, q in ((92, 92, 20), (150, 78, 24), (202, 98, 20), (136, 126, 18)):
        p.line("M%g,%g C%g,%g %g,%g %g,%g C%g,%g %g,%g %g,%g" % (x - q, y + q * 0.5, x - q, y - q * 0.8, x + q, y - q * 0.8, x + q * 0.8, y + q * 0.3, x + q * 0.5, y + q * 0.7, x, y + q * 0.5, x + q * 0.2, y), "#9fb0c4", 2.4)
    return p


def arrow():
    p = Pic(96, 40)
    p.shape("M4,14 Q36,12 58,12 L56,2 L92,20 L56,38 L58,28 Q36,28 4,26 L14,20Z", "#ffe27a", "#e8601f", INK, 2)
    p.line("M18,18 Q40,16 62,17", "#ffffff@80", 2)
    return p


def mine():
    """A gold mine in the hills."""
    p = Pic(150, 110)
    r = random.Random(3)
    for x, y, z in ((46, 88, 52), (108, 90, 48), (76, 98, 62)):
        mountain(p, r, x, y, z, "#b09a78")
    p.shape("M56,98 L56,76 Q75,60 94,76 L94,98Z", "#7a5636", "#4b3427")
    p.shape("M62,98 L62,79 Q75,68 88,79 L88,98Z", "#241b17", "#0d0908")
    for x, y in ((44, 74), (66, 52), (100, 66), (116, 80), (84, 62), (30, 86)):
        p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x - 5, y, x, y - 7, x + 6, y, x, y + 5), "#fff0a8", "#e0a020", width=1.1)
    for x in (100, 112, 122):
        p.circle(x, 98, 7, "#ffe27a", "#d8941a", width=1.2)
    return p


def mark():
    """Counts as a city that is held."""
    p = Pic(26, 24)
    p.c.scale(0.32, 0.3)
    views.city_wall(p, 40, 76, 68, 30)
    views.hall(p, 40, 52, 50, 1, "#c4503a")
    return p


ESTATES = {1: (3, "#d8a22c", 64), 2: (2, "#c4503a", 58), 3: (2, "#7a5f9a", 52), 4: (1, "#7a5f9a", 48), 5: (1, "#4f7f98", 44), 6: (1, "#3f9a83", 40), 7: (1, "#6f9a5a", 36), 8: (1, "#96764a", 32), 9: (1, "#8a8278", 30), 11: (1, "#b9a070", 24)}


def estate(grade):
    """A fief: a hall of its grade among fields."""
    floors, roof, w = ESTATES[grade]
    p = Pic(110, 96)
    p.c.scale(0.56, 0.56)
    s = Slant(p, 98, 112, grade)
    p.circle(98, 124, 62, "#20301c@40", "#20301c@14", None, ry=30)
    s.face([(-52, -52), (52, -52), (52, 52), (-52, 52)], "#dcc898", "#cbb27e", INK, 1.4)
    z, k = 6, w * 0.5
    s.box(-k - 7, -k - 7, k + 7, k + 7, 0, z, STONE)
    for _ in range(floors):
        s.walls(-k, -k, k, k, z, 22, "#c8563c" if grade < 4 else "#d9b07c")
        s.roof(-k, -k, k, k, z + 22, 22, roof, 10)
        z, k = z + 31, k * 0.8
    for x, y, kind in ((40, -40, "leaf"), (-40, 40, "dark"), (44, 40, "peach" if grade < 6 else "leaf")):
        s.tree(x, y, 0.62, kind)
    return p


def rings(count, seed):
    """Places of the fiefs around a city: the first in its middle, the others on ellipses around it."""
    r = random.Random(seed)
    out = [(800, 530)]
    sizes = {22: (2, 6, 13), 16: (2, 5, 8), 18: (2, 6, 9), 21: (2, 7, 11)}[count]
    for ring, size in enumerate(sizes):
        for i in range(size):
            a = math.pi * 2 * (i + (0.5 if ring % 2 else 0) + seed * 0.09) / size + (0 if ring else math.pi * 0.0)
            out.append((800 + (225, 420, 655)[ring] * math.cos(a) + r.uniform(-8, 8), 530 + (60 if not ring else (190, 350)[ring - 1]) * math.sin(a) + r.uniform(-6, 6)))
    return out[:count]


def fields():
    """The land around a city, on which its fiefs stand."""
    w, h = 1600, 1040
    p = Pic(w, h, 1.2)
    r = random.Random(31)
    p.rect(0, 0, w, h, 0, "#b4c684", "#9fb56c", None)
    s = Slant(p, 800, -140, "fields")
    for i in range(-1, 22):
        for j in range(-1, 22):
            x, y, size = i * 76, j * 76, 70
            a, b = s.at(x + 35, y + 35)
            if -60 < a < w + 60 and -40 < b < h + 40 and r.random() < 0.78:
                color = r.choice(["#a9c070", "#c3c676", "#d8c680", "#93b46a", "#b6cf8a", "#8fbf9f"])
                s.face([(x, y), (x + size, y), (x + size, y + size), (x, y + size)], light(color, 0.08), color, dark(color, 0.3) + "@80", 1.2)
                for k in range(1, 6):
                    s.line([(x + 4, y + k * 12), (x + size - 4, y + k * 12)], dark(color, 0.18) + "@55", 1.6)
    for d in ("M-20,250 C300,360 420,150 700,240 C980,330 1250,170 1640,300", "M-20,900 C260,800 520,960 800,880 C1080,800 1300,930 1640,820"):
        for color, width in (("#5a8a90", 27), ("#86c0c8", 21), ("#c2e4e2", 3)):
            p.line(d, color, width)
    for d in ("M800,520 L-20,140", "M800,520 L1640,900", "M800,520 L-20,760", "M800,520 L1640,200", "M800,520 L800,1060", "M800,520 L800,-20"):
        for color, width in (("#8a7448", 20), ("#dcc898", 15)):
            p.line(d, color, width)
    for k, color in ((330, "#a8935f"), (318, "#e2d0a0"), (160, "#cdb880")):
        p.circle(800, 530, k, color, dark(color, 0.08), None, ry=k * 0.46)
    trees = sorted((r.uniform(0, h), r.uniform(0, w)) for _ in range(210))
    for b, a in trees:
        if ((a - 800) / 360) ** 2 + ((b - 530) / 170) ** 2 > 1:
            tree(p, s, a, b, r.uniform(0.7, 1.1), r.choice(["leaf", "dark", "leaf", "peach", "gold"]))
    rim = cairo.RadialGradient(800, 520, 520, 800, 520, 1000)
    rim.add_color_stop_rgba(0, 0.16, 0.12, 0.1, 0)
    rim.add_color_stop_rgba(1, 0.16, 0.12, 0.1, 0.42)
    p.c.set_source(rim)
    p.c.paint()
    return p


def at(x, y, h=H):
    return "at=%d,%d" % (round(x), round(h - y))


def write(name, lines):
    with open("src/game/config/ui/worldMap/%s.layout" % name, "w", encoding="utf-8") as out:
        out.write("# Written by tools/pictures/realm.py\n" + "\n".join(lines) + "\n")


def layouts(shapes):
    """Where everything stands. Slots without land are there by name."""
    info = [at(*place(c)) if c in PLACES else "at=0,0 hidden=1" for c in range(1, 22)]
    lines = ["panel bkgPanel", "  panel mapbkg at=c w=%d h=%d" % (W, H), "    image pic=WW_bigMap_ALL.png full=1 w=%d h=%d at=c" % (W, H), "    panel WW_Panel w=%d h=%d at=c" % (W, H), "      panel color_Panel w=%d h=%d at=c" % (W, H)]
    for c in range(1, 22):
        lines += ["        panel Panel_%d %s w=%d h=%d" % ((c, at(*shapes[c][:2])) + tuple(shapes[c][2:]) if c in shapes else (c, "at=0,0", 10, 10)),
                  "          image city_pic%s" % (" pic=WW_area_%d.png w=%d h=%d at=c" % ((c,) + tuple(shapes[c][2:])) if c in shapes else "")]
    lines += ["      panel arrowPanel w=%d h=%d at=c" % (W, H)]
    for one, other in BORDERS:
        for a, b in ((one, other), (other, one)):
            (x, y), (u, v) = place(a), place(b)
            lines += ["        image arrow_%d_%d pic=WW_arrow.png %s rotate=%d hidden=1" % (a, b, at(x + (u - x) * 0.5, y + (v - y) * 0.5), round(math.degrees(math.atan2(v - y, u - x))))]
    lines += ["      panel pic_Panel w=%d h=%d at=c" % (W, H)]
    lines += ["        panel Panel_%d %s w=176 h=136" % (c, at(place(c)[0], place(c)[1] - 14) if c in PLACES else "at=0,0 hidden=1") + "\n          image city_pic hidden=1" for c in range(1, 22)]
    lines += ["      panel cloudPanel w=%d h=%d at=c" % (W, H)]
    lines += ["        image cloud_%d pic=WW_cloud.png %s hidden=1" % (c, at(*place(c))) for c in CLOUDS]
    lines += ["      panel cityInfo_Panel w=%d h=%d at=c" % (W, H)]
    lines += ["        include Panel_%d of=mapCity %s" % (c, info[c - 1]) for c in range(1, 22)]
    lines += ["      panel location_Panel w=64 h=80 at=0,0 hidden=1", "        panel bkg w=64 h=80 at=b,0,44", "          image pic=WW_pin.png at=c", "          image pic w=38 h=38 at=c,0,9"]
    write("WW_ALL_map", lines)
    write("WW_ALL_map_fief_Node", ["panel Fief_Panel w=%d h=%d at=bl touch=0" % (W, H)] +
          ["  include Panel_%d of=mapFief %s" % (c, info[c - 1]) + ("\n    button city_btn pic=WorldWar_4/city_%d.png at=c,0,14 w=176 h=136 z=-1" % c if c in PLACES else "") for c in range(1, 22)] +
          ["  panel MY_fief w=150 h=120 at=0,0 hidden=1", "    image pic=WW_pin.png at=t,0,92", "    image pic w=38 h=38 at=t,0,80"])
    mines = {a: (960 + x, 640 + y) if x < 0 or x > 30 else (place(x)[0], place(x)[1]) for a, (x, y) in MINES.items()}
    write("WW_ALL_map_gold_Node", ["panel Gold_Panel w=%d h=%d at=bl touch=0" % (W, H)] +
          ["  include Panel_%d of=mapMine %s" % (a, at(*mines[a]) if a in mines else "at=0,0 hidden=1") for a in range(1, 16)])
    kinds = (("capitalPanel", 22, 1), ("cityPanel", 16, 23), ("miniPanel", 18, 39), ("insidePanel", 22, 57), ("luoyangPanel", 21, 79))
    grades = [line.split("\t")[2] for line in open("src/game/config/Data/battle/Fief.tsv", encoding="utf-8").read().splitlines()]
    lines = ["panel ground skin=landscape w=100% h=100%", "scroll fiefMapScrollView dir=both bounce=0 w=100% h=100%", "  panel mapbkg w=1600 h=1040 hidden=1", "    image pic=WW_fiefALL_bkg.jpg w=1600 h=1040 at=c"]
    for number, (name, count, first) in enumerate(kinds):
        lines += ["    panel %s w=1600 h=1040 at=c hidden=1" % name]
        lines += ["      include fied%d of=fiefSpot %s" % (i + 1, at(x, y, 1040)) + "\n        button fied_btn at=c,0,8 w=110 h=96 pic=WW_estate_%s.png" % grades[first + i]
                  for i, (x, y) in enumerate(rings(count, number))]
        lines += ["      include locationPanel of=fiefMine at=0,0"]
    write("WW_ALL_fiefInfo_Layer", lines)


if __name__ == "__main__":
    os = __import__("os")
    os.makedirs("src/game/config/ui/worldMap", exist_ok=True)
    land = lands()
    view("WW_bigMap_ALL.png", ground(land))
    pictures, shapes, lines = {}, {}, []
    sheet = Image.new("RGBA", (1024, 2048))
    x = y = row = 0
    for c in sorted(PLACES):  # the areas, at half their size: a tint needs no more
        image, shapes[c] = area(land == c)
        if x + image.width > 1024:
            x, y, row = 0, y + row + 2, 0
        sheet.paste(image, (x, y))
        lines.append("part WW_area_%d.png %d %d %d %d" % (c, x, y, image.width, image.height))
        x, row = x + image.width + 2, max(row, image.height)
    sheet.crop((0, 0, 1024, y + row)).save("res/WW_newBigMap.png", optimize=True)
    write_list("WW_newBigMap", ["scale 0.5"] + lines)
    for c, kind in KINDS.items():
        pack("WorldWar_4/city_%d" % c, {"WorldWar_4/city_%d.png" % c: town(kind)})
    pictures = {"WW_mark.png": mark(), "WW_cloud.png": cloud(), "WW_arrow.png": arrow(), "WW_mine.png": mine(), "WW_pin.png": pin()}
    pictures.update({"WW_estate_%d.png" % grade: estate(grade) for grade in ESTATES})
    pack("WW_bigMap", pictures)
    view("WW_fiefALL_bkg.jpg", fields())
    layouts(shapes)
