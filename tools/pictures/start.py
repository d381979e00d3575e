#!/usr/bin/env python3
"""Draws the game's name and the map on which new players choose their country. Run from the repo's root; needs python3-cairo."""
import math
import random

import cairo

FONT = "LXGW WenKai"
PAPER, INK, GOLD = "#f1e2c0", "#2a201a", "#d9b36a"
SIZE = (560, 470)


def rgb(text, alpha=1.0):
    return tuple(int(text[i:i + 2], 16) / 255 for i in (1, 3, 5)) + (alpha,)


def mix(a, b, share):
    return "#" + "".join(f"{round(int(a[i:i + 2], 16) * (1 - share) + int(b[i:i + 2], 16) * share):02x}" for i in (1, 3, 5))


def picture(width, height):
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
    return surface, cairo.Context(surface)


def word(c, text, x, y, size, fill, edge=None, width=0):
    """A word around a middle."""
    c.select_font_face(FONT, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    c.set_font_size(size)
    box = c.text_extents(text)
    c.move_to(x - box.width / 2 - box.x_bearing, y - box.height / 2 - box.y_bearing)
    c.text_path(text)
    if edge:
        c.set_line_join(cairo.LINE_JOIN_ROUND)
        c.set_line_width(width)
        c.set_source_rgba(*rgb(edge))
        c.stroke_preserve()
    c.set_source(fill) if isinstance(fill, cairo.Pattern) else c.set_source_rgba(*fill)
    c.fill()


def fade(top, bottom, y0, y1):
    gradient = cairo.LinearGradient(0, y0, 0, y1)
    gradient.add_color_stop_rgba(0, *top)
    gradient.add_color_stop_rgba(1, *bottom)
    return gradient


def draw_logo(c):
    gold = fade(rgb("#fff3c4"), rgb("#c98a2e"), 25, 125)
    for x, sign in zip((70, 182, 294, 406), "山河争鼎"):
        word(c, sign, x + 3, 80, 112, rgb("#000000", 0.45), "#000000", 2)
        word(c, sign, x, 75, 112, gold, "#4a1a10", 9)


def rough(a, b, dice, depth=5, share=0.16):
    """A natural line between two points, without the last one."""
    if depth == 0:
        return [a]
    off = dice.uniform(-share, share)
    middle = ((a[0] + b[0]) / 2 - (b[1] - a[1]) * off, (a[1] + b[1]) / 2 + (b[0] - a[0]) * off)
    return rough(a, middle, dice, depth - 1, share) + rough(middle, b, dice, depth - 1, share)


def line(points, seed):
    dice = random.Random(seed)
    path = []
    for a, b in zip(points, points[1:]):
        path += rough(a, b, dice)
    return path + [points[-1]]


MEET, WEST, SOUTH, EAST = (262, 262), (42, 232), (300, 436), (508, 262)
WEST_LINE = line([WEST, (130, 244), (190, 228), MEET], 3)
SOUTH_LINE = line([MEET, (286, 320), (270, 380), SOUTH], 4)
EAST_LINE = line([MEET, (330, 250), (420, 276), EAST], 5)
NORTH_COAST = line([WEST, (52, 140), (130, 82), (230, 52), (340, 44), (440, 62), (486, 100), (424, 124), (470, 142), (522, 150), (476, 184), (486, 220), EAST], 6)
EAST_COAST = line([EAST, (530, 300), (516, 350), (470, 396), (390, 428), SOUTH], 7)
WEST_COAST = line([SOUTH, (230, 428), (150, 436), (84, 380), (58, 300), WEST], 8)
COUNTRIES = {
    "wei": ("魏", "#3d6286", NORTH_COAST + EAST_LINE[::-1] + WEST_LINE[::-1], (286, 150)),
    "shu": ("蜀", "#3f8a5f", WEST_LINE + SOUTH_LINE + WEST_COAST, (160, 334)),
    "wu": ("吴", "#b8452f", EAST_LINE + EAST_COAST + SOUTH_LINE[::-1], (396, 344)),
}
RIVERS = [line([(90, 200), (170, 130), (250, 110), (290, 190), (360, 170), (430, 128)], 9),
          line([(70, 300), (160, 290), (240, 300), (330, 296), (420, 310), (524, 290)], 10)]


def outline(c, points):
    c.new_path()
    for x, y in points:
        c.line_to(x, y)


def peaks(c, clip, seed, colour):
    dice = random.Random(seed)
    c.save()
    outline(c, clip)
    c.clip()
    for _ in range(26):
        x, y, h = dice.uniform(40, 520), dice.uniform(50, 430), dice.uniform(9, 17)
        c.move_to(x - h, y)
        c.curve_to(x - h / 2, y - h / 2, x - h / 4, y - h, x, y - h)
        c.curve_to(x + h / 3, y - h, x + h / 2, y - h / 3, x + h * 1.1, y)
        c.set_source_rgba(*colour)
        c.set_line_width(1.3)
        c.stroke()
    c.restore()


def country(c, key, chosen):
    sign, colour, border, middle = COUNTRIES[key]
    outline(c, border)
    c.close_path()
    top = mix(colour, "#ffffff", 0.18) if chosen else mix(colour, PAPER, 0.52)
    bottom = mix(colour, "#000000", 0.12) if chosen else mix(colour, "#c9ab78", 0.5)
    c.set_source(fade(rgb(top), rgb(bottom), min(p[1] for p in border), max(p[1] for p in border)))
    c.fill_preserve()
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    if chosen:
        c.set_line_width(6)
        c.set_source_rgba(*rgb("#5a3413"))
        c.stroke_preserve()
    c.set_line_width(3 if chosen else 1.6)
    c.set_source_rgba(*rgb("#ffe39a" if chosen else "#6b5036"))
    c.stroke()
    peaks(c, border, sign, rgb("#ffffff", 0.35) if chosen else rgb(INK, 0.28))
    c.save()
    outline(c, border)
    c.clip()
    for river in RIVERS:
        outline(c, river)
        c.set_line_width(3)
        c.set_source_rgba(*rgb("#cfe4ea" if chosen else "#6f93a0", 0.75))
        c.stroke()
    c.restore()
    if chosen:
        word(c, sign, *middle, 92, rgb("#fff4cf"), mix(colour, "#000000", 0.6), 8)
    else:
        word(c, sign, *middle, 80, rgb(INK, 0.72))


def maps():
    surface, c = picture(*SIZE)
    c.new_path()
    for x, y, a in ((544, 16, -1), (544, 454, 0), (16, 454, 1), (16, 16, 2)):
        c.arc(x, y, 12, a * math.pi / 2, (a + 1) * math.pi / 2)
    c.close_path()
    c.set_source(fade(rgb(PAPER, 0.94), rgb("#dcc596", 0.94), 0, SIZE[1]))
    c.fill_preserve()
    c.set_source_rgba(*rgb("#7a5a35"))
    c.set_line_width(3)
    c.stroke()
    dice = random.Random(1)
    for _ in range(60):  # waves of the sea
        x, y = dice.uniform(440, 530), dice.uniform(40, 440)
        c.arc(x, y, 5, math.pi, 2 * math.pi)
        c.set_source_rgba(*rgb("#6f93a0", 0.35))
        c.set_line_width(1.2)
        c.stroke()
    for key in COUNTRIES:
        country(c, key, False)
    surface.write_to_png("res/creatRole_mapbkg.png")
    for key, (_, _, border, _) in COUNTRIES.items():
        left, top = (math.floor(min(p[i] for p in border)) - 4 for i in (0, 1))
        right, bottom = (math.ceil(max(p[i] for p in border)) + 4 for i in (0, 1))
        surface, c = picture(right - left, bottom - top)
        c.translate(-left, -top)
        country(c, key, True)
        surface.write_to_png(f"res/createRole_map/createRole_country_{key}_2.png")
        print(f"{key}: at=tl,{left},{-top}")  # its place in the layout


def server_marks():
    """How full a server is: quiet, busy, closed, crowded; and the sign of a server on which the player has a role."""
    for number, colour in enumerate(("#46b62e", "#f08a2c", "#8c8c8c", "#d8321f"), 1):
        surface, c = picture(40, 40)
        ball = cairo.RadialGradient(15, 13, 2, 20, 20, 17)
        ball.add_color_stop_rgba(0, *rgb(mix(colour, "#ffffff", 0.75)))
        ball.add_color_stop_rgba(0.5, *rgb(colour))
        ball.add_color_stop_rgba(1, *rgb(mix(colour, "#000000", 0.4)))
        c.arc(20, 20, 15, 0, 2 * math.pi)
        c.set_source(ball)
        c.fill_preserve()
        c.set_line_width(2.5)
        c.set_source_rgba(*rgb(mix(colour, "#000000", 0.6)))
        c.stroke()
        surface.write_to_png(f"res/login_server_mark_{number}.png")
    surface, c = picture(26, 30)
    c.move_to(2, 1)
    for x, y in ((24, 1), (24, 28), (13, 22), (2, 28)):
        c.line_to(x, y)
    c.close_path()
    c.set_source(fade(rgb("#dc5c43"), rgb("#96291a"), 0, 30))
    c.fill_preserve()
    c.set_line_width(1.5)
    c.set_source_rgba(*rgb(GOLD))
    c.stroke()
    word(c, "将", 13, 12, 16, rgb("#fff4cf"))
    surface.write_to_png("res/login_server_role.png")


if __name__ == "__main__":
    surface, c = picture(476, 150)
    draw_logo(c)
    surface.write_to_png("res/update_QelGame_logo_tolvane.png")
    maps()
    server_marks()
