"""What effects are made of: lights, rings, blades, flames and the like, each with its way through an animation."""
import math
import random

from draw import INK, Skeleton, clear, curve, dark, light, mix, oval


def at(points, u):
    """The value of a line of (share, value) at a share of the time."""
    for (a, x), (b, y) in zip(points, points[1:]):
        if u <= b:
            return x + (y - x) * (u - a) / (b - a) if b > a else y
    return points[-1][1]


class Effect(Skeleton):
    """An effect around its middle. Things belong to the animation begun last and are unseen in the others."""

    def __init__(self, name):
        super().__init__("effect_plist/" + name)
        self.count, self.plays, self.random = 0, [], random.Random(name)

    def begin(self, name, seconds, loop=True):
        self.plays.append([name, seconds, loop, {}, []])
        return self

    def end(self):
        for name, seconds, _, keys, events in self.plays:
            self.animation(name, seconds, keys, events)
        self.write()

    def thing(self, place=(0, 0), turned=0, phase=0, parent="-", **ways):
        """A bone that goes its ways, each a list of (share of the time, value); phase shifts a loop. Returns its name."""
        self.count += 1
        name = "b%d" % self.count
        _, seconds, loop, keys, _ = self.plays[-1]
        self.bone(name, parent, *place, turned, 1, 1, 0 if parent == "-" else 1)
        if parent == "-":
            ways.setdefault("alpha", [(0, 1), (1, 1)])
        for value, way in ways.items():
            way = [(0, way[0][1])] * (way[0][0] > 0) + way + [(1, way[-1][1])] * (way[-1][0] < 1)
            if loop and phase % 1:
                start = phase % 1
                track = [(0, at(way, 1 - start))] + [(u + start, v) for u, v in way if u + start < 1]
                track += [(1, at(way, 1 - start))]
                late = [(u + start - 1, v) for u, v in way if u + start > 1]
                track = [track[0]] + [k for k in late if 0 < k[0] < start] + ([(start - 0.001, way[-1][1])] if way[-1][1] != way[0][1] else []) + track[1:]
            else:
                track = way
            times = []
            for u, v in track:
                t = round(u * seconds, 3)
                if not times or t > times[-1][0]:
                    times.append((t, v))
            keys["%s %s linear" % (name, value)] = times
        return name

    # Shapes on a bone
    def disc(self, bone, radius, color, alpha=1, flat=1, x=0, y=0, corners=14):
        self.glow(bone, (x, y), oval(x, y, radius, radius * flat, corners), clear(color, alpha), clear(color))

    def ring(self, bone, radius, color, width=4, flat=1, corners=24, alpha=1):
        """A thin ring with light around it."""
        self.line(bone, oval(0, 0, radius, radius * flat, corners) + [(radius, 0)], clear(color, alpha), width)
        self.line(bone, oval(0, 0, radius, radius * flat, corners) + [(radius, 0)], clear("#ffffff", alpha * 0.8), width * 0.35)

    def rays(self, bone, count, inner, outer, color, alpha=0.8, spread=0.45):
        for i in range(count):
            a, half = 2 * math.pi * i / count, spread * math.pi / count
            far = outer * (1 if i % 2 == 0 else 0.72)
            self.glow(bone, (inner * math.cos(a), inner * math.sin(a)),
                      [(far * math.cos(a - half), far * math.sin(a - half)), (far * math.cos(a + half), far * math.sin(a + half)), (0, 0)], clear(color, alpha), clear(color))

    def star(self, bone, radius, color, points=4, thin=0.16, x=0, y=0):
        rim = []
        for i in range(points * 2):
            r, a = radius if i % 2 == 0 else radius * thin, math.pi * i / points + math.pi / 2
            rim.append((x + r * math.cos(a), y + r * math.sin(a)))
        self.glow(bone, (x, y), rim, "#ffffffff", clear(color, 0.1))
        self.disc(bone, radius * 0.8, color, 0.8, x=x, y=y, corners=8)

    def crescent(self, bone, length, depth, color, edge=None):
        """A blade's trail: bright at its outer side."""
        outer = [(-length / 2, 0), (-length / 4, depth * 0.75), (0, depth), (length / 4, depth * 0.75), (length / 2, 0)]
        inner = [(length / 4, depth * 0.42), (0, depth * 0.55), (-length / 4, depth * 0.42)]
        self.shape(bone, curve(outer + inner), light(color, 0.75), color, edge or clear(dark(color, 0.3), 0.8), 1.6)
        self.glow(bone, (0, depth * 0.8), curve(outer + [(0, depth * 0.1)]), clear(color, 0.9), clear(color))

    def flame(self, bone, width, height, color="#ff7a1e", core="#ffe27a"):
        tongue = [(-0.4, 0.06), (-0.5, 0.3), (-0.4, 0.56), (-0.28, 0.42), (-0.12, 0.68), (0.04, 1), (0.14, 0.64), (0.26, 0.46), (0.36, 0.66), (0.5, 0.34), (0.4, 0.06), (0, -0.03)]
        self.shape(bone, curve([(x * width, y * height) for x, y in tongue]), clear(color, 0.55), clear(dark(color, 0.05), 0.95), None)
        self.glow(bone, (0, height * 0.2), curve([(x * width * 0.7, y * height * 0.75) for x, y in tongue]), clear(core, 1), clear(core, 0.1))

    def arrowhead(self, bone, size, color, x=0, y=0):
        """An arrow that points down, its tip at the place."""
        points = [(0, 0), (0.62, 0.58), (0.28, 0.55), (0.28, 1.15), (-0.28, 1.15), (-0.28, 0.55), (-0.62, 0.58)]
        self.shape(bone, [(x + a * size, y + b * size) for a, b in points], light(color, 0.55), dark(color, 0.1), INK, 2)

    def shot(self, bone, length=70, color="#fff0c0"):
        """An arrow that flies to the right, with a streak behind it."""
        self.shape(bone, [(-length, -1.4), (0, -1.4), (0, 1.4), (-length, 1.4)], "#e9d3a0", "#9a7440", None)
        self.shape(bone, [(0, -5), (16, 0), (0, 5), (4, 0)], "#ffffff", "#aeb6bd", INK, 1)
        self.shape(bone, [(-length, 0), (-length - 9, 6), (-length + 6, 6), (-length + 14, 0), (-length + 6, -6), (-length - 9, -6)], "#fff4e0", "#c8281e", INK, 0.8)
        self.glow(bone, (-length * 0.3, 0), [(14, 0), (-length, 5), (-length * 2.6, 0), (-length, -5)], clear(color, 0.8), clear(color))

    # Things that move
    def flash(self, radius, color, x=0, y=0, start=0, stop=0.5, alpha=1, flat=1):
        bone = self.thing((x, y), alpha=[(start, 0), (start + (stop - start) * 0.2, 1), (stop, 0)], sx=[(start, 0.3), (stop, 1.2)], sy=[(start, 0.3), (stop, 1.2)])
        self.disc(bone, radius, color, alpha, flat)
        self.disc(bone, radius * 0.5, "#ffffff", alpha, flat)

    def wave(self, radius, color, x=0, y=0, start=0, stop=0.8, width=5, flat=1, phase=0):
        """A ring that runs outwards."""
        bone = self.thing((x, y), phase=phase, alpha=[(start, 0), (start + 0.02, 1), (stop, 0)], sx=[(start, 0.15), (stop, 1)], sy=[(start, 0.15), (stop, 1)])
        self.ring(bone, radius, color, width, flat)

    def sparks(self, count, reach, color, x=0, y=0, start=0, stop=1, size=5, fall=0, up=False, flat=1):
        """Small lights that fly apart once."""
        for i in range(count):
            a = self.random.uniform(0.25, 0.75) * math.pi if up else 2 * math.pi * (i + self.random.random() * 0.7) / count
            r, late = reach * self.random.uniform(0.55, 1), start + (stop - start) * self.random.uniform(0, 0.2)
            far = (r * math.cos(a), r * math.sin(a) * flat)
            middle = (late + stop) / 2
            bone = self.thing((x, y), x=[(late, 0), (middle, far[0] * 0.75), (stop, far[0])], y=[(late, 0), (middle, far[1] * 0.75 - fall * 0.2), (stop, far[1] - fall)],
                              alpha=[(late, 0), (late + 0.02, 1), (middle, 0.9), (stop, 0)])
            self.star(bone, size * self.random.uniform(0.8, 1.8), color)

    def rising(self, count, width, height, color, size=5, x=0, y=0, shape=None):
        """Small lights, or something else, that rise again and again."""
        for i in range(count):
            dx, sway = self.random.uniform(-width / 2, width / 2), self.random.uniform(-8, 8)
            bone = self.thing((x + dx, y), phase=(i + self.random.random() * 0.4) / count, x=[(0, 0), (0.5, sway), (1, 0)], y=[(0, 0), (1, height * self.random.uniform(0.7, 1))],
                              alpha=[(0, 0), (0.15, 1), (0.6, 0.9), (1, 0)])
            shape(bone) if shape else self.star(bone, size * self.random.uniform(0.8, 1.6), color)

    def runner(self, width, height, color, tails=2, size=15, corner=8, middle=0):
        """Lights that run round a frame, each with a tail."""
        w, h = width / 2, height / 2
        path = [(-w + corner, h), (w - corner, h), (w, h - corner), (w, -h + corner), (w - corner, -h), (-w + corner, -h), (-w, -h + corner), (-w, h - corner), (-w + corner, h)]
        path = [(x + middle, y) for x, y in path]
        lengths = [math.dist(a, b) for a, b in zip(path, path[1:])]
        whole, shares = sum(lengths), [0]
        for length in lengths:
            shares.append(shares[-1] + length / whole)
        frame = self.thing(alpha=[(0, 0.45), (0.5, 1), (1, 0.45)])
        self.line(frame, path, clear(color, 0.8), 2.4)
        for tail in range(tails):
            for i in range(8):
                bone = self.thing(phase=tail / tails + i * 0.016, x=[(s, p[0]) for s, p in zip(shares, path)], y=[(s, p[1]) for s, p in zip(shares, path)])
                self.disc(bone, size * (1 - i * 0.09), color, 0.95 - i * 0.11, corners=8)
                if i == 0:
                    self.star(bone, size * 1.1, "#ffffff")

    def turning(self, count, radius, color, alpha=0.7, way=360, flat=1):
        """Rays that turn slowly, with light in their middle."""
        turn = self.thing(turn=[(0, 0), (1, way / count * 2)])
        self.rays(turn, count, radius * 0.2, radius, color, alpha)
        soft = self.thing(alpha=[(0, 0.7), (0.5, 1), (1, 0.7)])
        self.disc(soft, radius * 0.75, color, 0.8, flat)

    def fire(self, places, height, color="#ff7a1e"):
        """Flames that flicker, each at a place (x, y, width)."""
        for i, (x, y, width) in enumerate(places):
            tall = self.random.uniform(0.8, 1.15)
            bone = self.thing((x, y), phase=i * 0.37, sy=[(0, tall), (0.25, tall * 1.25), (0.5, tall * 0.85), (0.75, tall * 1.15), (1, tall)],
                              sx=[(0, 1), (0.3, 0.9), (0.6, 1.1), (1, 1)], turn=[(0, -4), (0.5, 5), (1, -4)], alpha=[(0, 0.9), (1, 0.9)])
            self.flame(bone, width, height, color)

    def blade(self, turn, start, length=190, depth=46, color="#bfe4ff", x=0, y=0, last=0.3):
        """A blade that sweeps by once."""
        bone = self.thing((x, y), turn, alpha=[(start, 0), (start + 0.03, 1), (start + last * 0.5, 1), (start + last, 0)],
                          sx=[(start, 0.2), (start + last * 0.35, 1), (start + last, 1.15)], x=[(start, -length * 0.22), (start + last * 0.35, 0), (start + last, length * 0.06)])
        self.crescent(bone, length, depth, color)

    def pop(self, start=0, stop=1, x=0, y=0, turn=0, size=1, rise=0):
        """A bone on which something pops up, stays and fades."""
        sizes = [(start, 0.2 * size), (start + 0.1, 1.2 * size), (start + 0.16, size), (stop, size)]
        return self.thing((x, y), turn, alpha=[(start, 0), (start + 0.03, 1), (stop - 0.15, 1), (stop, 0)], sx=sizes, sy=sizes, y=[(start, 0), (stop, rise)])
