#!/usr/bin/env python3
"""Draws the heaps of ingots that are sold for real money, the dearer the richer. Run from the repo's root; needs python3-cairo."""
import sheets
from items import ingot
from kit import *

# Where the ingots of a heap lie, from the back to the front: x, y, size
HEAPS = [[(55, 62, 0.95)],
         [(38, 50, 0.72), (68, 70, 0.82)],
         [(55, 42, 0.7), (33, 74, 0.72), (78, 74, 0.72)],
         [(55, 28, 0.58), (38, 53, 0.6), (73, 53, 0.6), (24, 81, 0.6), (55, 81, 0.62), (87, 81, 0.6)]]


def heap(level):
    p = Pic(110)
    p.glow(55, 58, 54, "#ffd24a", 0.3 + 0.08 * level)
    if level <= len(HEAPS):
        for place in HEAPS[level - 1]:
            ingot(p, *place)
        return p
    body = {5: "#8a5a30", 6: "#a3261a", 7: "#6a2fa8"}[level]
    p.moved(9, 8, 1.15)
    p.shape("M10,34 Q12,8 40,8 Q68,8 70,34Z", light(body, 0.15), dark(body, 0.4))
    p.done()
    for x, y in ((31, 36), (79, 36), (55, 24), (43, 42), (68, 42)):
        ingot(p, x, y, 0.44)
    p.moved(9, 8, 1.15)
    p.rect(8, 36, 64, 36, 4, body, dark(body, 0.4))
    for x in (18, 52):
        p.rect(x, 36, 10, 36, 1, GOLD, dark(GOLD, 0.35), width=1.3)
    p.rect(7, 34, 66, 7, 2, GOLD, dark(GOLD, 0.25))
    p.seal("宝", 40, 54, 20)
    p.done()
    for x, y, size in {5: [], 6: [(22, 92, 0.42), (88, 92, 0.42)], 7: [(18, 90, 0.46), (92, 90, 0.46), (40, 97, 0.4), (70, 97, 0.4)]}[level]:
        ingot(p, x, y, size)
    if level == 7:
        for x, y, r in ((16, 24, 8), (95, 30, 6), (84, 10, 5)):
            p.star(x, y, r, "#fff6c4", "#ffd24a", None, points=4, inner=0.3)
    return p


if __name__ == "__main__":
    sheets.pack("riches", {"riches_%d.png" % level: heap(level) for level in range(1, 8)})
