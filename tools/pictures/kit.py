"""What the pictures are drawn with: shapes with an ink outline, shaded from top to bottom, on a canvas of design units."""
import math
import re

import cairo

PIXELS = 1.5  # per design unit
INK = "#2a201a"
PAPER, GOLD, GOLD_LOW = "#f6ecd8", "#e9c46f", "#a67c3a"
JADE, CINNABAR, WOOD, WOOD_LOW = "#3f9a83", "#c8452f", "#7a5636", "#4b3427"
QUALITY = {2: "#46b81b", 3: "#1d87e6", 4: "#9a46ee", 5: "#f08a3c", 6: "#e03020", 7: "#f2b705"}
COUNTRY = {"wu": ("吴", "#c23a2b"), "wei": ("魏", "#2f6fb0"), "shu": ("蜀", "#3c9a4a"), "lv": ("吕", "#8e44ad"),
           "yuan": ("袁", "#d9a021"), "npc": ("群", "#7b7468"), "qun": ("群", "#7b7468")}


def rgba(color):
    """"#rrggbb" or "#rrggbb@60", 60 % opaque."""
    color, _, share = color.partition("@")
    return [int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)] + [float(share) / 100 if share else 1]


def mix(one, other, share):
    a, b = rgba(one), rgba(other)
    return "#" + "".join("%02x" % round(255 * (x + (y - x) * share)) for x, y in zip(a[:3], b[:3]))


def light(color, share=0.3):
    return mix(color, "#ffffff", share)


def dark(color, share=0.35):
    return mix(color, "#1a1014", share)


class Pic:
    """A picture of that many design units, its origin in the upper left corner."""

    def __init__(self, w, h=None, pixels=PIXELS):
        self.w, self.h, self.pixels = w, h or w, pixels
        self.surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, round(self.w * pixels), round(self.h * pixels))
        self.c = cairo.Context(self.surface)
        self.c.scale(pixels, pixels)
        self.c.set_line_join(cairo.LINE_JOIN_ROUND)
        self.c.set_line_cap(cairo.LINE_CAP_ROUND)

    def trace(self, d):
        """A path in the letters of SVG: M, L, Q, C and Z with absolute places."""
        self.c.new_path()
        for letter, numbers in re.findall(r"([MLQCZ])([^MLQCZ]*)", d):
            n = [float(x) for x in re.findall(r"-?[\d.]+", numbers)]
            step = {"M": 2, "L": 2, "Q": 4, "C": 6, "Z": 1}[letter]
            if letter == "Z":
                self.c.close_path()
            for i in range(0, len(n), step):
                p = n[i:i + step]
                if letter == "M":
                    self.c.move_to(*p)
                elif letter == "L":
                    self.c.line_to(*p)
                elif letter == "C":
                    self.c.curve_to(*p)
                else:
                    x, y = self.c.get_current_point()
                    self.c.curve_to(x + (p[0] - x) * 2 / 3, y + (p[1] - y) * 2 / 3, p[2] + (p[0] - p[2]) * 2 / 3, p[3] + (p[1] - p[3]) * 2 / 3,
                                    p[2], p[3])

    def paint(self, top, bottom=None, edge=INK, width=1.8):
        if top:
            _, y0, _, y1 = self.c.path_extents()
            run = cairo.LinearGradient(0, y0, 0, y1)
            run.add_color_stop_rgba(0, *rgba(top))
            run.add_color_stop_rgba(1, *rgba(bottom or dark(top, 0.3)))
            self.c.set_source(run)
            self.c.fill_preserve()
        if edge:
            self.c.set_source_rgba(*rgba(edge))
            self.c.set_line_width(width)
            self.c.stroke_preserve()
        self.c.new_path()

    def shape(self, d, top, bottom=None, edge=INK, width=1.8):
        self.trace(d)
        self.paint(top, bottom, edge, width)

    def line(self, d, color=INK, width=1.8):
        self.trace(d)
        self.paint(None, None, color, width)

    def circle(self, x, y, r, top, bottom=None, edge=INK, width=1.8, ry=None):
        self.c.new_path()
        self.c.save()
        self.c.translate(x, y)
        self.c.scale(r, ry or r)
        self.c.arc(0, 0, 1, 0, 2 * math.pi)
        self.c.restore()
        self.paint(top, bottom, edge, width)

    def rect(self, x, y, w, h, r, top, bottom=None, edge=INK, width=1.8):
        self.c.new_path()
        for cx, cy, a in ((x + w - r, y + r, -90), (x + w - r, y + h - r, 0), (x + r, y + h - r, 90), (x + r, y + r, 180)):
            self.c.arc(cx, cy, r, math.radians(a), math.radians(a + 90))
        self.c.close_path()
        self.paint(top, bottom, edge, width)

    def cut(self, w, h, r):
        """Clears what lies outside of a round frame."""
        self.c.save()
        self.c.set_operator(cairo.OPERATOR_DEST_IN)
        self.rect(0, 0, w, h, r, "#ffffff", None, None)
        self.c.restore()

    def star(self, x, y, r, top, bottom=None, edge=INK, width=1.8, points=5, inner=0.45):
        corners = []
        for i in range(2 * points):
            a = math.pi * i / points - math.pi / 2
            d = r if i % 2 == 0 else r * inner
            corners.append("%g,%g" % (x + d * math.cos(a), y + d * math.sin(a)))
        self.shape("M" + " L".join(corners) + "Z", top, bottom, edge, width)

    def glow(self, x, y, r, color, strength=0.8):
        run = cairo.RadialGradient(x, y, 0, x, y, r)
        run.add_color_stop_rgba(0, *rgba(color)[:3], strength)
        run.add_color_stop_rgba(1, *rgba(color)[:3], 0)
        self.c.set_source(run)
        self.c.arc(x, y, r, 0, 2 * math.pi)
        self.c.fill()

    def text(self, words, x, y, size, color="#ffffff", edge=None, width=2.4, font="LXGW WenKai"):
        """Words around that place."""
        self.c.select_font_face(font, cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
        self.c.set_font_size(size)
        box = self.c.text_extents(words)
        self.c.new_path()
        self.c.move_to(x - box.width / 2 - box.x_bearing, y - box.height / 2 - box.y_bearing)
        self.c.text_path(words)
        if edge:
            self.c.set_source_rgba(*rgba(edge))
            self.c.set_line_width(width)
            self.c.stroke_preserve()
        self.c.set_source_rgba(*rgba(color))
        self.c.fill()

    def seal(self, word, x, y, size, color=CINNABAR):
        """A small red stamp with a character."""
        self.rect(x - size / 2, y - size / 2, size, size, size * 0.2, light(color, 0.1), dark(color, 0.15), "#fff3df", 1.4)
        self.text(word, x, y, size * 0.78, "#fff3df")

    def turned(self, degrees, x=40, y=40):
        """Draws what follows turned around a place, until `done`."""
        self.c.save()
        self.c.translate(x, y)
        self.c.rotate(math.radians(degrees))
        self.c.translate(-x, -y)
        return self

    def moved(self, x, y, scale=1):
        self.c.save()
        self.c.translate(x, y)
        self.c.scale(scale, scale)
        return self

    def done(self):
        self.c.restore()

    def clip(self, d):
        self.c.save()
        self.trace(d)
        self.c.clip()
