#!/usr/bin/env python3
"""Draws the wheel of fortune and the table with the warm wine. Run from the repo's root; needs python3-cairo."""
import sheets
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


def table():
    p = Pic(260, 170)
    for x in (44, 200):
        p.rect(x, 118, 16, 44, 4, WOOD, WOOD_LOW)
    p.rect(12, 96, 236, 26, 8, light(WOOD, 0.15), WOOD_LOW, INK, 2.2)
    p.line("M24,106 L236,106", "#ffffff@30", 2)
    for x, high in ((112, 20), (130, 30), (148, 18)):  # steam over the pot
        p.line("M%d,44 Q%d,%d %d,%d Q%d,%d %d,%d" % (x, x - 8, 44 - high / 3, x, 44 - high / 2, x + 8, 44 - high * 0.75, x, 44 - high), "#ffffff@75", 3)
    p.shape("M98,60 Q98,50 130,50 Q162,50 162,60 Q172,82 152,96 L108,96 Q88,82 98,60Z", "#b98a45", "#6b451c", INK, 2.2)
    p.circle(130, 52, 31, "#8a2f22", "#5a1a10", INK, 1.8, 7)
    p.seal("酒", 130, 77, 24)
    for x in (70, 190):  # two cups
        p.shape("M%d,78 L%d,78 L%d,96 L%d,96Z" % (x - 13, x + 13, x + 8, x - 8), "#e4cd9e", "#a67c3a", INK, 1.8)
        p.circle(x, 78, 13, "#d2573f", "#a83423", INK, 1.5, 4)
    for x, y in ((28, 90), (40, 88), (34, 80), (220, 90), (232, 88), (226, 80)):
        p.circle(x, y, 7, "#a8d86a", "#4f8f2f", INK, 1.4)
    return p


if __name__ == "__main__":
    sheets.pack("activities", {"wheel_disc.png": disc(), "wheel_hub.png": hub(), "meal_table.png": table()})
