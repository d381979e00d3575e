#!/usr/bin/env python3
"""Draws what makes a hero's card: the light and clouds behind him, and a frame for each quality. Run from the repo's root."""
import cairo

import sheets
from kit import *

W, H = 250, 338
METAL = {2: ("#cfa77a", "#6e4a2c"), 3: ("#e3e9f2", "#6f7f96"), 4: ("#efe4ff", "#83709f"), 5: ("#ffe9a8", "#a8701f"), 6: ("#ffe2a0", "#a85a1f"),
         7: ("#fff6c4", "#c08a18")}


def cloud(p, x, y, s, flip, color):
    """A scroll of cloud, as on old robes."""
    p.moved(x, y, s)
    p.c.scale(flip, 1)
    p.line("M0,0 C0,-16 24,-18 26,-3 C27,8 12,10 10,1 C9,-5 17,-7 18,-2", color, 2.6)
    p.line("M26,-3 C34,-14 52,-8 50,4 C49,13 37,13 36,5", color, 2.6)
    p.line("M-26,6 Q-10,2 0,0 M50,4 Q66,12 84,8 M-12,14 Q20,10 60,18", color, 2.2)
    p.done()


def pattern():
    p = Pic(W, H)
    p.clip("M8,8 L242,8 L242,330 L8,330Z")
    for i in range(18):
        a = math.pi * 2 * i / 18 + 0.09
        x, y, r, half = 125, 142, 330, 0.075
        p.shape("M%g,%g L%g,%g L%g,%gZ" % (x, y, x + r * math.cos(a - half), y + r * math.sin(a - half), x + r * math.cos(a + half), y + r * math.sin(a + half)),
                "#fff4cf@16", "#fff4cf@16", None)
    p.glow(125, 132, 130, "#fff6d8", 0.55)
    p.shape("M8,262 Q44,214 78,240 Q112,190 150,232 Q186,202 242,250 L242,330 L8,330Z", "#1a1014@22", "#1a1014@40", None)
    for x, y, s, flip in ((30, 66, 0.72, 1), (222, 100, 0.62, -1), (26, 226, 0.8, 1), (226, 214, 0.74, -1)):
        cloud(p, x, y, s, flip, "#fff8e0@42")
    p.done()
    return p


def ruyi(p, x, y, dx, dy, light_, low, size=1.0):
    """A corner of metal with the head of a scepter."""
    p.moved(x, y)
    p.c.scale(dx * size, dy * size)
    p.shape("M0,0 L52,0 Q50,7 40,8 Q34,8 31,13 C38,12 42,19 37,24 C32,29 24,26 24,20 C18,24 24,32 20,37 C15,42 8,38 10,31 Q9,37 8,40 Q7,50 0,52Z", light_, low, INK, 1.8)
    p.line("M6,6 L36,6 M6,6 L6,36", "#ffffff@70", 1.4)
    p.circle(17, 17, 3.4, "#ffffff@90", light_, INK, 1)
    p.done()


def frame(quality):
    p = Pic(W, H)
    top, low = METAL[quality]
    color = QUALITY[quality]
    p.rect(3, 3, W - 6, H - 6, 13, None, None, INK, 6)
    p.rect(4.5, 4.5, W - 9, H - 9, 12, None, None, low, 6)
    p.rect(3.6, 3.6, W - 7.2, H - 7.2, 12.5, None, None, top, 2.2)
    p.rect(9, 9, W - 18, H - 18, 8, None, None, INK, 1.4)
    p.rect(11, 11, W - 22, H - 22, 7, None, None, light(color, 0.35), 2)
    size = 0.62 if quality < 4 else 0.8 if quality < 6 else 0.95
    for x, y, dx, dy in ((3, 3, 1, 1), (W - 3, 3, -1, 1), (3, H - 3, 1, -1), (W - 3, H - 3, -1, -1)):
        ruyi(p, x, y, dx, dy, top, low, size if dx > 0 or dy < 0 else 0.4)  # his name hangs in the upper right corner
    # The plate on which his stars stand
    p.shape("M52,%g L198,%g Q206,%g 214,%g Q206,%g 198,%g L52,%g Q44,%g 36,%gQ44,%g 52,%gZ"
            % (H - 43, H - 43, H - 40, H - 25, H - 10, H - 7, H - 7, H - 10, H - 25, H - 40, H - 43), dark(color, 0.5), dark(color, 0.78), INK, 3)
    p.shape("M54,%g L196,%g Q203,%g 209,%g Q203,%g 196,%g L54,%g Q47,%g 41,%gQ47,%g 54,%gZ"
            % (H - 40, H - 40, H - 37, H - 25, H - 13, H - 10, H - 10, H - 13, H - 25, H - 37, H - 40), None, None, top, 1.6)
    # A jewel at its head
    if quality >= 4:
        p.shape("M%g,3 L%g,3 L%g,17 L125,25 L%g,17Z" % (97, 153, 143, 107), top, low, INK, 1.8)
        p.circle(125, 12, 6.5, light(color, 0.55), dark(color, 0.2), INK, 1.5)
        p.circle(123, 10, 1.8, "#ffffff", "#ffffff", None)
    if quality >= 6:
        for x in (7, W - 7):
            p.shape("M%g,%g L%g,%g L%g,%g L%g,%gZ" % (x, 146, x + 6, 164, x, 182, x - 6, 164), top, low, INK, 1.6)
            p.circle(x, 164, 2.6, light(color, 0.5), color, INK, 1)
    return p


def glow():
    """Light that turns behind a hero who was won."""
    p = Pic(280)
    for i in range(20):
        a, half = math.pi * 2 * i / 20, 0.062 if i % 2 else 0.1
        ray = cairo.RadialGradient(140, 140, 20, 140, 140, 138)
        ray.add_color_stop_rgba(0, *rgba("#ffe9a0")[:3], 0.85)
        ray.add_color_stop_rgba(1, *rgba("#ffb52e")[:3], 0)
        p.trace("M140,140 L%g,%g L%g,%gZ" % (140 + 138 * math.cos(a - half), 140 + 138 * math.sin(a - half), 140 + 138 * math.cos(a + half), 140 + 138 * math.sin(a + half)))
        p.c.set_source(ray)
        p.c.fill()
    p.glow(140, 140, 120, "#fff2c0", 0.55)
    return p


if __name__ == "__main__":
    pictures = {"hero_card_pattern.png": pattern(), "hero_card_glow.png": glow()}
    pictures.update({"hero_card_frame_%d.png" % quality: frame(quality) for quality in range(2, 8)})
    sheets.pack("hero_card_frames", pictures)
