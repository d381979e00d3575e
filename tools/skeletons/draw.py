"""What every figure is drawn with: statements of a skeleton file, curves and colours."""
import math
import os

INK = "#2a1a14"


def rgb(color):
    return [int(color[i:i + 2], 16) for i in (1, 3, 5)]


def mix(a, b, share):
    """A colour between two others."""
    return "#" + "".join("%02x" % round(x + (y - x) * share) for x, y in zip(rgb(a), rgb(b)))


def light(color, share=0.25):
    return mix(color, "#fff6e0", share)


def dark(color, share=0.3):
    return mix(color, "#1c1018", share)


def clear(color, alpha=0):
    return color[:7] + "%02x" % round(alpha * 255)


def number(value, places=2):
    text = ("%.*f" % (places, value)).rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def fewer(points, reach=0.6):
    """Leaves out points that a straight line passes within reach."""
    (x, y), (toX, toY) = points[0], points[-1]
    length = math.hypot(toX - x, toY - y)

    def off(p):
        if length < 0.01:
            return math.hypot(p[0] - x, p[1] - y)
        return abs((toX - x) * (p[1] - y) - (toY - y) * (p[0] - x)) / length
    far = max(range(len(points)), key=lambda i: off(points[i]))
    if off(points[far]) <= reach:
        return [points[0], points[-1]]
    return fewer(points[:far + 1], reach)[:-1] + fewer(points[far:], reach)


def curve(points, steps=4, closed=True):
    """Rounds a shape: a smooth line through its points, with no more corners than it needs."""
    count, result = len(points), []
    for i in range(count if closed else count - 1):
        if closed:
            a, b, c, d = (points[(i + k - 1) % count] for k in range(4))
        else:
            a, b, c, d = (points[max(0, min(count - 1, i + k - 1))] for k in range(4))
        for step in range(steps):
            t = step / steps
            result.append(tuple(
                0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t
                       + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    return fewer(result + [result[0]])[:-1] if closed else fewer(result + [points[-1]])


def oval(x, y, rx, ry, corners=12, turn=0):
    angle = math.radians(-turn)
    ring = [(rx * math.cos(2 * math.pi * i / corners), ry * math.sin(2 * math.pi * i / corners)) for i in range(corners)]
    return [(x + px * math.cos(angle) - py * math.sin(angle), y + px * math.sin(angle) + py * math.cos(angle)) for px, py in ring]


def limb(length, top, bottom):
    """A part that hangs down from its bone's place."""
    return [(-top * 0.7, top * 0.6), (0, top * 0.95), (top * 0.7, top * 0.6), (top, -length * 0.3), (bottom, -length * 0.85),
            (bottom * 0.6, -length - bottom * 0.4), (-bottom * 0.6, -length - bottom * 0.4), (-bottom, -length * 0.85), (-top, -length * 0.3)]


class Skeleton:
    """One skeleton file."""

    def __init__(self, name):
        self.name, self.lines = name, []

    def add(self, *words):
        self.lines.append(" ".join(number(w) if isinstance(w, (int, float)) else w for w in words if w != ""))

    def bone(self, name, parent, x, y, turn=0, sx=1, sy=1, alpha=1):
        rest = [turn, sx, sy, alpha]
        while rest and rest[-1] == (0 if len(rest) == 1 else 1):
            rest.pop()
        self.add("bone", name, parent, x, y, *rest)

    @staticmethod
    def points(points):
        return " ".join(number(x, 1) + "," + number(y, 1) for x, y in points)

    def shape(self, bone, points, top, bottom=None, edge=INK, width=1.6):
        self.add("shape", bone, top, bottom or dark(top), edge or "-", width if edge else 0, self.points(points))

    def line(self, bone, points, color=INK, width=1):
        self.add("line", bone, color, width, self.points(points))

    def glow(self, bone, middle, rim, inner, outer=None):
        self.add("glow", bone, inner, outer or clear(inner), self.points([middle] + rim))

    def animation(self, name, seconds, keys, events=()):
        """keys: {"bone value": [(time, value), ...]}, with " linear" or " step" behind the value where it isn't smooth."""
        self.lines.append("anim %s %s" % (name, round(seconds, 3)))
        for what, track in keys.items():
            words = what.split()
            self.lines.append("key %s %s %s %s" % (words[0], words[1], words[2] if len(words) > 2 else "smooth",
                                                   " ".join("%g:%g" % (round(t, 3), round(v, 2)) for t, v in track)))
        for time, event in events:
            self.lines.append("event %g %s" % (round(time, 3), event))

    def poses(self, name, seconds, poses, events=()):
        """An animation by its poses, (time, {"bone value": ...}); what a pose leaves out is as in the set-up."""
        keys = {what: None for _, pose in poses for what in pose}
        for what in keys:
            plain = 1 if what.split()[1] in ("sx", "sy", "alpha") else 0
            keys[what] = [(time, pose.get(what, plain)) for time, pose in poses]
        self.animation(name, seconds, keys, events)

    def twin(self, name, other):
        self.add("twin", name, other)

    def write(self):
        path = "res/" + self.name + ".skel"
        os.makedirs(os.path.dirname(path), exist_ok=True)
        with open(path, "w") as file:
            file.write("\n".join(self.lines) + "\n")
