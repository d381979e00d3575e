#!/usr/bin/env python3
"""Draws the wheel of fortune and the table with the warm wine. Run from the repo's root; needs python3-cairo."""
import random

import sheets
import views
from kit import *


def disc():
    p = Pic(340)
    p.circle(170, 170, 168, "#c99a4a", "#7a4f1e", INK, 2.4)
    for slot in range(8):
        turn = math.radians(45 * slot - 90)
        p.c.new_path()
        p.c.move_to(170, 170)
        p.c.arc(170, 170, 154, turn - math.pi / 8, turn + math.pi / 8)
        p.c.close_path()
        p.paint(*(("#d2573f", "#a83423") if slot % 2 else ("#f8ecd2", "#e4cd9e")), GOLD_LOW, 1.6)
    for stud in range(16):
        turn = math.pi * stud / 8 + math.pi / 16
        p.circle(170 + 161 * math.cos(turn), 170 + 161 * math.sin(turn), 4.2, "#fff6cf", "#f0c04a", "#7a4f1e", 1)
    p.circle(170, 170, 60, None, None, GOLD_LOW, 2)
    return p


def hub():
    """The middle, which stands still, with the pointer above it."""
    p = Pic(84, 106)
    p.shape("M42,2 L60,38 L24,38Z", "#ffe08a", "#c8861a", INK, 2.2)
    p.circle(42, 64, 40, GOLD, "#8a5a20", INK, 2.2)
    p.circle(42, 64, 32, "#d2573f", "#8f2a1d", "#7a4f1e", 1.6)
    p.text("福", 42, 64, 42, "#ffe9b0", "#5a1a10", 3)
    return p


def garden():
    """What lies around the table with the warm wine: a pavilion that looks out on hills and pines."""
    p, r = Pic(700, 390), random.Random("garden")
    p.trace("M0,0 L700,0 L700,390 L0,390Z")
    p.paint("#fbeccb", "#eec193", None)
    p.glow(470, 120, 130, "#ffd9a0", 0.8)
    p.circle(470, 120, 30, "#ffe2b0", "#f28a52", None)
    views.ridge(p, r, 250, 150, "#93a8a4", "#d9c8a4", 4)
    views.ridge(p, r, 280, 90, "#64827a", "#a9b793", 5)
    p.shape("M0,268 Q350,250 700,268 L700,390 L0,390Z", "#a3b980", "#6f8a56", None)
    for x, y, s in ((232, 276, 2.2), (262, 284, 1.6), (430, 272, 1.5), (452, 282, 2.3), (350, 268, 1.2)):
        views.pine(p, x, y, s)
    for y in (290, 326):  # the railing
        p.rect(0, y, 700, 9, 2, "#d2573f", "#8f2a1d", INK, 1.6)
    for x in range(48, 700, 46):
        p.rect(x, 299, 7, 28, 1, "#c8452f", "#8f2a1d", INK, 1.2)
    p.line("M672,70 Q600,72 566,104 Q540,128 500,122 M590,84 Q570,62 540,66 M556,112 Q548,142 528,154", "#4a3326", 5)
    for x, y in ((500, 122), (516, 114), (540, 66), (556, 70), (528, 154), (540, 138), (566, 104), (584, 82), (604, 76), (632, 76)):
        for turn in range(5):
            a = 2 * math.pi * turn / 5
            p.circle(x + 5 * math.cos(a), y + 5 * math.sin(a), 4.6, "#fff3ee", "#f2a7a0", "#c8605a", 0.8)
        p.circle(x, y, 2.2, "#ffd24a", "#d8901f", None)
    for x in (8, 664):  # pillars and beam
        p.rect(x, 0, 28, 390, 2, "#d2573f", "#8f2a1d", INK, 2)
        p.rect(x - 5, 352, 38, 38, 3, "#cbbfa6", "#8a7d66", INK, 1.8)
    p.rect(-4, -4, 708, 30, 2, "#3f6a72", "#27474e", INK, 2)
    p.line("M0,20 L700,20", GOLD, 2.4)
    for x in range(50, 700, 60):
        p.shape("M%d,4 L%d,10 L%d,16 L%d,10Z" % (x, x + 9, x, x - 9), GOLD, "#a67c3a", None)
    return p


def table():
    """As wide as the scene: who sits behind it is seen from the chest up."""
    p = Pic(700, 200)
    p.shape("M20,96 L680,96 L704,142 L-4,142Z", light(WOOD, 0.22), WOOD)
    for y in (108, 122):
        p.line("M%d,%d L%d,%d" % (24 - y / 8, y, 676 + y / 8, y), "#ffffff@16", 1.6)
    p.rect(-6, 142, 712, 20, 2, WOOD, WOOD_LOW, INK, 2)
    p.shape("M-6,162 L706,162 L706,204 L-6,204Z", "#a83423", "#6e1f15", INK, 1.6)
    p.line("M0,170 L700,170", GOLD, 2)
    for x in range(35, 700, 70):
        p.shape("M%d,176 L%d,185 L%d,194 L%d,185Z" % (x, x + 13, x, x - 13), None, None, GOLD, 1.6)
    for x, high in ((328, 22), (350, 32), (372, 20)):  # steam over the pot
        p.line("M%d,50 Q%d,%d %d,%d Q%d,%d %d,%d" % (x, x - 8, 50 - high / 3, x, 50 - high / 2, x + 8, 50 - high * 0.75, x, 50 - high), "#ffffff@85", 3.4)
    p.shape("M314,66 Q314,54 350,54 Q386,54 386,66 Q400,96 374,118 L326,118 Q300,96 314,66Z", "#c99a52", "#6b451c", INK, 2.4)
    p.circle(350, 57, 35, "#8a2f22", "#5a1a10", INK, 1.8, 8)
    p.seal("酒", 350, 92, 30)
    for x in (212, 488):  # two cups
        p.shape("M%d,96 L%d,96 L%d,120 L%d,120Z" % (x - 17, x + 17, x + 10, x - 10), "#f3e6cb", "#b08a4c", INK, 2)
        p.circle(x, 96, 17, "#d2573f", "#a83423", INK, 1.6, 5)
    for middle in (268, 432):  # green plums on a plate
        for x, y in ((-16, 112), (0, 112), (16, 112), (-8, 102), (8, 102)):
            p.circle(middle + x, y, 9, "#b8e07a", "#5a9a35", INK, 1.5)
        p.shape("M%d,114 L%d,114 L%d,126 L%d,126Z" % (middle - 34, middle + 34, middle + 20, middle - 20), "#eef4f6", "#9fb3bc", INK, 1.8)
    return p


if __name__ == "__main__":
    sheets.pack("activities", {"wheel_disc.png": disc(), "wheel_hub.png": hub(), "meal_table.png": table(), "meal_garden.png": garden()})
