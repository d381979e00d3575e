"""Landscapes and buildings."""
import random

from kit import *


def ridge(p, r, base, height, color, low, rough=5):
    points, x = [], -20
    while x < p.w + 40:
        points.append("%g,%g" % (x, base - height * (0.35 + 0.65 * r.random())))
        x += p.w / rough * (0.5 + r.random() * 0.7)
    d = "M-20,%g L%s L%g,%gZ" % (p.h + 5, " L".join(points), p.w + 40, p.h + 5)
    # smooth: through the middles of the segments
    pts = [tuple(map(float, q.split(","))) for q in points]
    d = "M-20,%g L%g,%g" % (p.h + 5, *pts[0])
    for (x0, y0), (x1, y1) in zip(pts, pts[1:]):
        d += " Q%g,%g %g,%g" % (x0 + (x1 - x0) * 0.25, y0, (x0 + x1) / 2, (y0 + y1) / 2)
    d += " L%g,%g L%g,%gZ" % (p.w + 40, pts[-1][1], p.w + 40, p.h + 5)
    p.shape(d, color, low, None)


def pine(p, x, y, s, color="#2f4a3f"):
    p.line("M%g,%g L%g,%g" % (x, y, x, y - 16 * s), "#3a2c24", 2.6 * s)
    for i, w in enumerate((15, 12, 8)):
        top = y - (10 + i * 8) * s
        p.shape("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (x - w * s, top, x, top - 14 * s, x + w * s, top, x, top + 4 * s, x - w * s, top),
                light(color, 0.1 + 0.08 * i), color, None)


def roof(p, x, y, w, h, color="#3f5f66"):
    """A curved roof whose eaves turn up; x is its middle, y its lower edge."""
    a = w / 2
    p.shape("M%g,%g Q%g,%g %g,%g L%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (x - a - w * .1, y - h * .1, x - a * .7, y - h * .15, x - a * .55, y - h, x + a * .55, y - h,
            x + a * .7, y - h * .15, x + a + w * .1, y - h * .1, x, y + h * .22, x - a - w * .1, y - h * .1), light(color, 0.25), dark(color, 0.25), INK, max(1, w / 60))
    for i in range(-3, 4):
        p.line("M%g,%g L%g,%g" % (x + i * a * .15, y - h * .9, x + i * a * .24, y), dark(color, 0.35), max(0.8, w / 110))
    p.rect(x - a * .6, y - h * 1.1, a * 1.2, h * .18, h * .06, dark(color, 0.2), dark(color, 0.5), INK, max(1, w / 80))


def hall(p, x, y, w, floors=1, color="#3f5f66", wall="#c8452f", sign=""):
    """A hall seen from the front, y is the ground."""
    h, w0 = w * 0.3, w
    p.rect(x - w * .56, y - h * .22, w * 1.12, h * .24, 1, "#cbbfa6", "#8a7d66", INK, max(1, w / 80))
    y -= h * .2
    for floor in range(floors):
        p.rect(x - w * .42, y - h, w * .84, h, 1, light(wall, 0.1), dark(wall, 0.35), INK, max(1, w / 80))
        for i in range(5):
            p.rect(x - w * .42 + i * w * .2, y - h, w * .045, h, 1, light(wall, 0.3), dark(wall, 0.15), None)
        if floor == 0:
            p.rect(x - w * .09, y - h * .78, w * .18, h * .78, 1, "#3a2418", "#1e120c", INK, max(1, w / 90))
        else:
            p.rect(x - w * .09, y - h * .7, w * .18, h * .4, 1, "#ffe9a8", "#e0a040", INK, max(1, w / 90))
        roof(p, x, y - h * .92, w * 1.02, h * .95, color)
        y -= h * 1.45
        w *= .74
        h = w * .3
        if floor == 0:
            where = (x, y + w * .36)
    if sign:
        size = w0 * .15
        p.rect(where[0] - size * .7, where[1] - size * .6, size * 1.4, size * 1.2, 2, "#2a3a5a", "#1a2438", GOLD, max(1.2, size / 14))
        p.text(sign, where[0], where[1], size * .95, "#ffe27a")


def city_wall(p, x, y, w, h, color="#8f8878"):
    p.rect(x - w / 2, y - h, w, h, 0, light(color, 0.12), dark(color, 0.3), INK, 1.4)
    step = w / round(w / (h * 0.42))
    for i in range(round(w / step)):
        p.rect(x - w / 2 + i * step, y - h * 1.2, step * .6, h * .24, 0, light(color, 0.2), color, INK, 1.2)


MOODS = [("#f6e3c0", "#f3c58a", "#c8452f"), ("#dfeef2", "#b8d4dc", "#f6ecd8"), ("#f7d9c4", "#e89a7a", "#d8402c"), ("#39415f", "#8a6f8a", "#f6ecd8"),
         ("#e8f0d8", "#b9cf9a", "#f3c58a"), ("#f0ead8", "#cfc6b0", "#c8452f"), ("#4a3040", "#d8704a", "#ffd24a")]


def landscape(w, h, seed, pixels=1, detail="", mood=None):
    """Mountains in mist in the manner of ink painting; `detail` is what stands before them."""
    r = random.Random("land%s" % seed)
    p = Pic(w, h, pixels)
    top, low, sun = MOODS[(seed if mood is None else mood) % len(MOODS)]
    p.trace("M0,0 L%g,0 L%g,%g L0,%gZ" % (w, w, h, h))
    p.paint(top, low, None)
    x = w * (0.2 + 0.6 * r.random())
    p.glow(x, h * .28, h * .34, sun, 0.5)
    p.circle(x, h * .28, h * .075, light(sun, 0.15), sun, None)
    hue = r.choice(["#5f7f86", "#6a7a5f", "#7a6a72", "#5f6f8a"])
    for i in range(4):
        share = i / 3
        color = mix(mix(low, hue, 0.35 + 0.5 * share), "#1e2a2a", 0.35 * share)
        ridge(p, r, h * (.52 + .14 * i), h * (.34 - .05 * i), color, mix(color, low, 0.75 - .3 * share), 4 + i)
    # What moves keeps to the outer quarters: words stand in the middle.
    for i in range(3):  # a flight of birds
        bx, by = w * (.05 if x > w * .5 else .84) + i * h * .06, h * (.2 + .03 * (i % 2))
        p.line("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g" % (bx - h * .022, by - h * .01, bx - h * .008, by - h * .016, bx, by, bx + h * .008, by - h * .016, bx + h * .022, by - h * .01), INK, h * .005)
    ground = h * .93
    if detail == "city":
        city_wall(p, w * .5, ground, w * .8, h * .13)
        hall(p, w * .5, ground - h * .13, w * .2, 2, sign="")
        for s in (-1, 1):
            hall(p, w * (.5 + s * .3), ground - h * .13, w * .11, 1)
        p.rect(w * .47, ground - h * .1, w * .06, h * .1, 2, "#3a2418", "#1e120c", INK, 1.4)
    elif detail == "camp":
        for i in range(6):
            tx, s = w * (.1 + .16 * i + .04 * r.random()), h * (.08 + .03 * r.random())
            p.shape("M%g,%g L%g,%g L%g,%gZ" % (tx - s, ground, tx, ground - s * 1.3, tx + s, ground), "#f0e2c4", "#a8906a", INK, 1.3)
            p.shape("M%g,%g L%g,%g L%g,%gZ" % (tx - s * .2, ground, tx, ground - s * .6, tx + s * .2, ground), "#4b3427", "#2e1f18", None)
            p.line("M%g,%g L%g,%g" % (tx, ground - s * 1.3, tx, ground - s * 2), INK, 1.4)
            p.shape("M%g,%g L%g,%g L%g,%gZ" % (tx, ground - s * 2, tx + s * .7, ground - s * 1.8, tx, ground - s * 1.6), CINNABAR, "#7c1f14", INK, 1)
    elif detail == "river":
        p.shape("M0,%g Q%g,%g %g,%g L%g,%g L0,%gZ" % (h * .8, w * .5, h * .74, w, h * .82, w, h, h), "#b9d4d8", "#5f8a9a", None)
        for i, share in enumerate((.06, .17, .84, .95)):
            bx, by, s = w * share, h * (.84 + .03 * (i % 2)), h * .06
            p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (bx - s, by, bx + s, by, bx + s * .7, by + s * .4, bx - s * .7, by + s * .4), "#8a5a30", "#4b3427", INK, 1.2)
            p.shape("M%g,%g Q%g,%g %g,%gZ" % (bx, by - s * 1.8, bx + s * 1.3, by - s * .9, bx, by - s * .1), "#f6ecd8", "#cdb98e", INK, 1.2)
    p.shape("M0,%g Q%g,%g %g,%g L%g,%g L0,%gZ" % (h * .94, w * .5, h * .9, w, h * .95, w, h, h), mix(hue, "#26302a", 0.65), "#161c1a", None)
    for i in range(5):
        pine(p, r.choice([r.uniform(0, w * .22), r.uniform(w * .78, w)]), h * r.uniform(.94, 1), h / 170 * r.uniform(.8, 1.3))
    return p


def wall_door():
    """A city wall from the plain, with a gate tower over its door."""
    p = Pic(320, 150)
    city_wall(p, 160, 140, 316, 62)
    for y in (96, 112, 128):
        p.line("M4,%d L316,%d" % (y, y), "#5e574a", 1)
    p.shape("M132,140 L132,112 Q160,82 188,112 L188,140Z", "#3a2418", "#1e120c", INK, 2)
    for x in (146, 160, 174):
        for y in (116, 128):
            p.circle(x, y, 2, GOLD, GOLD_LOW, None)
    hall(p, 160, 82, 130, 1)
    return p


def banner(word, color, step, steps=4):
    """A flag in the wind, one of some pictures of its wave."""
    p = Pic(56, 72)
    lift = lambda x: 4 * math.sin(x / 9 - step * 2 * math.pi / steps) * x / 40
    up = " L".join("%g,%g" % (10 + x, 8 + lift(x)) for x in range(0, 43, 3))
    down = " L".join("%g,%g" % (10 + x, 40 + lift(x)) for x in range(42, -1, -3))
    p.rect(7, 2, 4, 68, 2, light(GOLD, 0.2), GOLD_LOW, width=1.4)
    p.shape("M" + up + " L" + down + "Z", light(color, 0.15), dark(color, 0.3), INK, 1.6)
    p.text(word, 31, 24 + lift(21), 20, "#fff3df", dark(color, 0.6), 2)
    return p


def bird(step):
    p = Pic(48, 36)
    tip = (4, 15, 26, 15)[step]
    p.shape("M8,20 Q24,14 42,18 Q30,26 8,20Z", "#f6f2e8", "#9aa4ac", INK, 1.3)
    p.shape("M18,19 Q%g,%g 10,%g Q24,%g 30,18Z" % (14, (tip + 18) / 2, tip, (tip + 16) / 2), "#ffffff", "#8a949c", INK, 1.3)
    p.line("M42,18 L47,18.6", "#e0902f", 2)
    return p


def rider(step):
    p = Pic(64, 60)
    a = (0, 5, 0, -5)[step]
    for x, s in ((16, 1), (22, -1), (42, -1), (48, 1)):
        p.line("M%g,40 L%g,48 L%g,56" % (x, x + a * s * .7, x + a * s * 1.4), "#5e3b20", 3.4)
    p.shape("M8,30 Q22,24 44,28 L50,14 L60,18 L58,24 L52,26 Q52,40 44,42 L16,42 Q8,40 8,30Z", "#a8703f", "#6e421f", INK, 1.5)
    p.line("M8,30 Q0,%g 4,44" % (34 + a * .4), "#3a2418", 3)
    p.shape("M24,30 L26,14 L38,14 L38,30Z", CINNABAR, "#7c1f14", INK, 1.4)
    p.circle(32, 9, 5.6, SKIN_TONE, SKIN_TONE, INK, 1.3)
    p.shape("M26,8 Q32,-2 38,8Z", "#c9d2da", "#7d8791", INK, 1.3)
    p.line("M36,20 L58,4", GOLD, 2)
    return p


SKIN_TONE = "#f3c9a0"


def ripple(step):
    p = Pic(90, 26)
    for i, y in enumerate((6, 13, 20)):
        x = 8 + 5 * ((step + i) % 4)
        p.line("M%g,%g Q%g,%g %g,%g Q%g,%g %g,%g" % (x, y, x + 10, y - 4, x + 20, y, x + 30, y + 4, x + 44, y), "#ffffff@%d" % (70 - 15 * i), 1.8)
    return p


def forge(step):
    p = Pic(48, 48)
    p.glow(24, 26, 22, "#ff9a3a", 0.6 + 0.1 * step)
    for i in range(4):
        x, y = 24 + (i - 1.5) * 9 + step * 1.5 * (-1) ** i, 30 - ((i * 7 + step * 6) % 22)
        p.star(x, y, 3.4, "#fff0a8", "#ff9a3a", None, points=4, inner=0.3)
    return p
