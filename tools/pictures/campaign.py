#!/usr/bin/env python3
"""Draws what stands on the campaign's maps and in the tower: res/PVErisk.png and
res/PVEtower.jpg. Run from the repo's root."""
from kit import *
from sheets import pack, view
from views import hall, pine


def stage(open_):
    """A camp's banner beside the road."""
    p = Pic(52, 64)
    cloth = CINNABAR if open_ else "#8b8378"
    p.circle(26, 56, 17, "#2a201a@55", "#2a201a@20", None, ry=6)
    p.shape("M14,56 Q26,46 38,56 Q26,62 14,56Z", "#cfc0a0", "#8a7a5e", INK, 1.4)
    p.line("M24,55 L24,7", INK, 4.6)
    p.line("M24,54 L24,8", "#b98a4a", 2.2)
    p.shape("M25,10 Q36,6 46,12 Q42,20 47,29 Q36,24 25,31Z", light(cloth, 0.2), dark(cloth, 0.2))
    p.circle(24, 7, 3.4, "#ffe08a", GOLD_LOW, INK, 1.2)
    if open_:
        p.text("战", 35, 19, 13, "#fff3df")
    return p


def box(kind):
    """A star chest: still locked, ready to be opened, empty."""
    p = Pic(72, 66)
    if kind == "open":
        p.glow(36, 34, 34, "#ffd24a", 0.55)
    colors = {"close": ("#a8896a", "#6b5238"), "open": ("#e8a53a", "#a8541f"), "empty": ("#b9ab94", "#7d705c")}[kind]
    body, low = colors
    trim = GOLD if kind != "empty" else "#cfc3ac"
    p.rect(12, 34, 48, 24, 4, body, low, INK, 2)
    if kind == "empty":
        p.shape("M12,34 L60,34 L56,26 L16,26Z", "#2a201a", "#4b3a2c", INK, 1.8)
        p.shape("M14,25 Q14,8 36,8 Q58,8 58,25 L54,20 Q36,14 18,20Z", light(body, 0.2), low, INK, 1.8)
    else:
        p.shape("M10,35 Q10,14 36,14 Q62,14 62,35Z", light(body, 0.25), body, INK, 2)
        p.line("M22,17 L22,58 M50,17 L50,58", dark(trim, 0.1), 4)
    p.rect(10, 32, 52, 6, 2, light(trim, 0.2), dark(trim, 0.2), INK, 1.4)
    p.rect(30, 29, 12, 14, 3, light(trim, 0.4), trim, INK, 1.6)
    p.circle(36, 35, 2.2, INK, INK, None)
    return p


def arrow():
    """To the next chapter; turned over for the one before."""
    p = Pic(52, 68)
    d = "M10,6 Q22,18 44,34 Q22,50 10,62 Q18,46 18,34 Q18,22 10,6Z"
    p.moved(1, 3)
    p.shape(d, "#2a201a@60", "#2a201a@60", None)
    p.done()
    p.shape(d, "#ff9a6a", "#a8261a", INK, 3.4)
    p.line(d, GOLD, 1.6)
    return p


def floor():
    """Where a tower's guard stands: a round terrace in the clouds."""
    p = Pic(180, 66)
    p.circle(90, 40, 84, "#14131c@50", "#14131c@10", None, ry=22)
    p.circle(90, 36, 78, "#5d5578", "#332c4a", INK, 2, ry=22)
    p.circle(90, 28, 78, "#b8aecb", "#7d7396", INK, 2, ry=22)
    p.circle(90, 28, 66, "#d6cde2@60", "#9a8fb2@40", "#ffe9b0@70", 1.4, ry=17)
    for x in (22, 50, 90, 130, 158):
        p.line("M%g,%g L%g,%g" % (x, 44 if x in (22, 158) else 50, x, 52 if x in (22, 158) else 58), "#241d38", 1.4)
    return p


def pagoda():
    """The tower from outside, above the clouds."""
    p = Pic(340, 420)
    p.glow(170, 190, 168, "#ffe6a8", 0.55)
    p.shape("M10,408 Q60,330 120,346 Q170,306 226,346 Q290,332 330,408Z", "#4b5a66", "#232d38", None)
    hall(p, 170, 372, 170, 5, "#4a5f92", "#b8402f", "武")
    for x, y, s in ((42, 400, 2.2), (292, 402, 2.4), (72, 408, 1.7), (262, 410, 1.6)):
        pine(p, x, y, s)
    for x, y, w in ((76, 386, 64), (170, 398, 96), (266, 388, 64), (114, 402, 76), (226, 402, 76)):
        p.circle(x, y, w, "#f4f1fb@70", "#c9c4de@10", None, ry=15)
    return p


def hall_inside():
    """Inside the tower: pillars that fade into the dark, lanterns, mist on the ground."""
    p = Pic(1140, 720, 1)
    p.trace("M0,0 L1140,0 L1140,720 L0,720Z")
    p.paint("#2c2748", "#5a4a78", None)
    p.glow(570, 300, 420, "#ffcf8a", 0.35)
    for depth, (color, w) in enumerate((("#4a4070", 26), ("#5d3f52", 40), ("#7a3a34", 62))):
        spread = 150 + 170 * depth
        for side in (-1, 1):
            x = 570 + side * spread
            p.rect(x - w / 2, -10, w, 600 + 40 * depth, 2, light(color, 0.12), dark(color, 0.35), INK, 1.6)
            p.rect(x - w * .7, 560 + 40 * depth, w * 1.4, 34, 4, light(color, 0.2), dark(color, 0.4), INK, 1.6)
            p.rect(x - w * .62, 60 + 8 * depth, w * 1.24, 16, 3, "#d9a441", "#8a5f24", INK, 1.4)
        y = 70 + 26 * depth
        p.shape("M%g,%g Q570,%g %g,%g L%g,%g Q570,%g %g,%gZ" % (570 - spread, y, y + 46, 570 + spread, y, 570 + spread, y + 22, y + 70, 570 - spread, y + 22),
                light(color, 0.1), dark(color, 0.3), INK, 1.4)
    for x, y, s in ((330, 190, 1), (810, 190, 1), (160, 250, 1.4), (980, 250, 1.4)):
        p.line("M%g,0 L%g,%g" % (x, x, y - 24 * s), "#1a1428", 2)
        p.glow(x, y, 90 * s, "#ffb45a", 0.55)
        p.circle(x, y, 22 * s, "#ff9a5a", "#b8321f", INK, 1.8, ry=26 * s)
        p.rect(x - 12 * s, y - 30 * s, 24 * s, 7 * s, 2, "#e9c46f", "#8a5f24", INK, 1.2)
        p.line("M%g,%g L%g,%g" % (x, y + 26 * s, x, y + 46 * s), "#e0503a", 3 * s)
    p.shape("M0,600 Q570,560 1140,600 L1140,720 L0,720Z", "#3a3256", "#1c182c", None)
    for x, y, w in ((120, 640, 260), (420, 620, 300), (760, 630, 320), (1040, 650, 240), (580, 690, 420)):
        p.circle(x, y, w, "#cfc6ea@26", "#8f86b8@4", None, ry=34)
    return p


if __name__ == "__main__":
    view("PVEtower.png", hall_inside())
    pack("PVErisk", {"risk_stage_on.png": stage(True), "risk_stage_off.png": stage(False), "risk_box_open.png": box("open"),
                     "risk_box_close.png": box("close"), "risk_box_empty.png": box("empty"), "risk_arrow.png": arrow(),
                     "tower_floor.png": floor(), "tower_pagoda.png": pagoda()}, ())
