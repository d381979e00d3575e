"""Draws the frames around heads in chats, one for each step of nobility. Run from the repo's root."""
from kit import GOLD, GOLD_LOW, INK, Pic, dark, light

STEPS = {0: "#8a7a62", 1: "#b98a52", 3: "#9fb0bd", 6: "#e0b23a", 8: "#46b6a0", 10: "#9a5be0", 12: "#e2503a"}


def frame(step, color):
    p = Pic(64)
    for inset, width, tone in ((3.5, 7, INK), (3.5, 5, dark(color, 0.25)), (3.2, 2.4, light(color, 0.35))):
        p.trace(f"M {inset + 5},{inset} L {59 - inset},{inset} Q {64 - inset},{inset} {64 - inset},{inset + 5} L {64 - inset},{59 - inset} "
                f"Q {64 - inset},{64 - inset} {59 - inset},{64 - inset} L {inset + 5},{64 - inset} Q {inset},{64 - inset} {inset},{59 - inset} "
                f"L {inset},{inset + 5} Q {inset},{inset} {inset + 5},{inset} Z")
        p.paint(None, edge=tone, width=width)
    if step:  # the higher, the more ornaments
        for n in range(min(4, 1 + step // 3)):
            x, y = ((32, 4), (4, 32), (60, 32), (32, 60))[n]
            p.trace(f"M {x},{y - 5.5} L {x + 5.5},{y} L {x},{y + 5.5} L {x - 5.5},{y} Z")
            p.paint(light(GOLD, 0.3), GOLD_LOW, width=1.2)
    p.surface.write_to_png(f"res/chat_vip_{step}.png")


for step, color in STEPS.items():
    frame(step, color)
