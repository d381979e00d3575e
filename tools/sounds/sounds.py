#!/usr/bin/python3
"""Writes res/sound: the music of each kind of scene and the short sounds. Run from the repo's root.
Needs numpy and Debian's fluid-soundfont-gm, libfluidsynth3 and libmp3lame0."""
import os

from band import *


def chords(roots, pattern, one):
    """Broken chords: for each root of a bar its pattern of steps up the scale of five tones."""
    five = [0, 2, 4, 7, 9]
    notes = []
    for bar, (_, _, root) in enumerate(tune(roots, one)):
        place = five.index((root - one) % 12)
        octave = (root - one) // 12
        for i, up in enumerate(pattern):
            if up is None:
                continue
            n = place + up
            notes.append((bar * 4 + i * 4 / len(pattern), 4 / len(pattern) * 1.9, one + 12 * (octave + n // 5) + five[n % 5]))
    return notes


def city():
    """A quiet morning in the streets."""
    air = """3:1.5 5:.5 6 1' | 6 5 3:2 | 2:1.5 3:.5 5 6 | 5:4 |  3:1.5 5:.5 6 1' | 2' 1' 6:2 | 5 6:.5 5:.5 3 2 | 1:4 |"""
    answer = """6 1' 2':1.5 3':.5 | 2' 1' 6:2 | 5:1.5 6:.5 1' 6 | 5:4 |  3:1.5 5:.5 6 1' | 6 5 3:2 | 2 3 5:.5 3:.5 2 | 1:4 |"""
    one, roots = 62, "1,6,,2,5,, 1,6,,5,,1, 6,,2,5,,5,, 1,6,,5,,1,"
    later = [(at + 32,) + rest for at, *r in tune(answer, one) for rest in [tuple(r)]]
    b = Band(80, 64, 3)
    b.play(SHAKUHACHI, tune(air, one + 12), 74, 92, 58, 80, slide=0.35, swell=True)
    b.play(KOTO, later, 92, 83, 74, 60)
    b.play(FLUTE, later[len(later) // 2:], 56, 78, 50, 80, swell=True)
    b.play(DULCIMER, chords(roots, [0, 3, 5, 7, 8, 7, 5, 3], one), 52, 74, 84, 60)
    b.play(HARP, [(i * 4, 4, p - 12 if p > 52 else p) for i, (_, _, p) in enumerate(tune(roots, one))], 70, 66, 50, 50)
    b.play(SLOW_STRINGS, [(i * 4, 4.2, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7)], 50, 52, 64, 90)
    b.play(BELL, [(at, 2, one + 24 + up) for at, up in ((15, 7), (31, 12), (46, 7), (47, 9), (63, 12))], 56, 74, 96, 90)
    return b


def realm():
    """Wide land, seen from above."""
    air = """6,:1.5 1:.5 2 3 | 5:1.5 6:.5 3:2 | 2:1.5 3:.5 1 2 | 6,:4 |  6,:1.5 1:.5 2 3 | 6:1.5 1':.5 6 5 | 3 5 2 1:.5 2:.5 | 3:4 |
             6:2 1' 2' | 3':1.5 2':.5 1' 6 | 5:1.5 6:.5 1' 6:.5 5:.5 | 3:4 |  6:1.5 5:.5 3 2 | 3:1.5 2:.5 1 6, | 1 2 3:.5 2:.5 1 | 6,:4 |"""
    one, roots = 65, "6,,3,,2,,6,, 6,,6,,1,3,, 6,,1,5,,3,, 6,,1,2,,6,,"
    b = Band(84, 64, 5)
    b.play(FIDDLE, tune(air, one), 78, 92, 56, 90, hold=1.02, slide=0.6, swell=True)
    b.play(STRINGS, [(i * 4, 4.1, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7, p + 12)], 56, 70, 70, 90)
    b.play(KOTO, chords(roots, [0, None, 5, 6, 8, None, 6, 5], one), 62, 78, 84, 60)
    for at in (15, 31, 47):  # runs over the strings
        b.play(KOTO, [(at + i / 8, 1.5, one + STEPS[s] + 12 * o - 12) for i, (s, o) in enumerate(((6, 0), (1, 1), (2, 1), (3, 1), (5, 1), (6, 1), (1, 2), (2, 2)))], 66, 68, 90, 70)
    b.play(CONTRABASS, [(i * 4, 3.8, p) for i, (_, _, p) in enumerate(tune(roots, one))], 66, 88, 60, 40)
    b.play(TAIKO, beats("X---x-oo" * 7 + "X-x-xxXX" + "X---x-oo" * 7 + "X-x-xoxX", drum=50, loud=84), volume=90, pan=64, echo=80)
    return b


def battle():
    """Two armies meet."""
    air = """6 6:.5 1':.5 2' 1':.5 6:.5 | 5 6:.5 5:.5 3:2 | 2 3:.5 5:.5 6 5:.5 3:.5 | 2 1:.5 2:.5 3:2 |
             6 6:.5 1':.5 2' 3' | 2' 1':.5 2':.5 6:2 | 1' 6:.5 5:.5 3 5 | 6:3 0 |"""
    broad = """3':2 2' 1' | 6:3 5:.5 6:.5 | 1':2 6 5 | 3:4 |  2 3 5 6 | 1':1.5 6:.5 2':2 | 3' 2':.5 1':.5 6 5 | 6:4 |"""
    one, roots = 60, "6,,5,,2,,3,, 6,,2,,1,6,, 6,,6,,1,3,, 2,,1,3,,6,,"
    later = [(n[0] + 32,) + n[1:] for n in tune(broad, one)]
    b = Band(132, 64, 7)
    b.play(STRINGS, tune(air, one) + later, 96, 98, 58, 50, hold=0.85)
    b.play(FIDDLE, tune(air, one + 12), 76, 80, 74, 60, hold=0.85)
    b.play(HORN, later, 92, 76, 50, 70)
    b.play(SHAMISEN, chords(roots, [0, 0, 5, 0, 3, 0, 5, 3] * 2, one), 76, 84, 88, 30)
    b.play(CELLO, chords(roots, [0, None, 0, 0, None, 0, 3, None], one), 104, 108, 44, 30, hold=0.5)
    b.play(TAIKO, beats(("X-xxX-x- X-xxX-xx" * 4)[:-2] + "XX" + "X-xxX-x- X-xxX-xx" * 3 + "X-xxX-x- XxXxXXXX", drum=48, loud=118), volume=118, echo=60)
    b.play(TAIKO, beats("--o---o-" * 16, drum=62, loud=112), volume=106, pan=90, echo=50)
    b.play(DRUMS, [(0, 4, CRASH, 74), (32, 4, CRASH, 80)] + beats("-o-o-o-o" * 16, drum=HIGH_WOOD, loud=80), volume=92, echo=50)
    return b


def war():
    """A host before the walls: great drums, horns, and a call that the whole field hears."""
    horns = """6,:3 1 | 2:4 | 3:3 2 | 6,:4 |  6,:2 1 2 | 3:3 5 | 2:2 3 1 | 6,:4 |"""
    call = """6:2 5 6 | 3:4 | 5 3 2 1 | 6,:4 |"""
    one, roots = 63, "6,,2,,3,,6,, 6,,1,2,,6,, 6,,3,,2,,6,,"
    later = [(n[0] + 32,) + n[1:] for n in tune(call, one)]
    b = Band(96, 48, 9)
    b.play(HORN, tune(horns, one), 92, 100, 54, 80, swell=True)
    b.play(TROMBONE, tune(horns, one - 12) + [(a, l, p - 12) for a, l, p in later], 76, 76, 74, 70)
    b.play(SHAWM, later, 88, 80, 70, 90, slide=0.5)
    b.play(STRINGS, later + [(i * 4, 4, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7)], 72, 80, 60, 70)
    b.play(CELLO, chords(roots, [0, 0, 3, 0, None, 0, 3, 2], one), 84, 88, 46, 40, hold=0.6)
    b.play(TAIKO, beats("X--xX--- X--xX-xx" * 5 + "X--xX--- X-xxXxXX", drum=43, loud=120), volume=118, echo=90)
    b.play(TIMPANI, [(i * 4 + at, 1, p + 12 if p < 40 else p) for i, (_, _, p) in enumerate(tune(roots, one)) for at in (0, 2.5)], 96, 100, 64, 70)
    b.play(DRUMS, [(0, 4, CHINA, 84), (16, 4, CRASH, 66), (32, 4, CHINA, 96)], volume=96, echo=90)
    return b


def mine():
    """Picks ring, carts roll."""
    air = """5:.5 6:.5 1':.5 6:.5 5 3 | 2:.5 3:.5 5:.5 3:.5 2 1 | 2:.5 3:.5 5 6:.5 5:.5 3 | 5:2 0:2 |
             5:.5 6:.5 1':.5 6:.5 5 3 | 2':.5 1':.5 6:.5 5:.5 6:2 | 5:.5 6:.5 5:.5 3:.5 2:.5 3:.5 2 | 1:2 0:2 |
             1' 6:.5 1':.5 2' 1' | 6:.5 5:.5 3:.5 5:.5 6:2 | 5:.5 3:.5 2:.5 3:.5 5 2 | 1:2 0:2 |"""
    one, roots = 67, "1,6,,2,5,, 1,6,,5,,1, 6,,6,,5,,1,"
    b = Band(112, 48, 11)
    b.play(DULCIMER, tune(air, one), 96, 112, 56, 50)
    b.play(XYLOPHONE, tune(air, one + 12), 100, 88, 84, 50)
    b.play(FLUTE, [n for n in tune(air, one + 12) if n[0] >= 32], 62, 80, 44, 70)
    b.play(PIZZICATO, chords(roots, [0, None, 5, None, 3, None, 5, None], one - 12), 82, 68, 64, 30)
    b.play(SHAMISEN, chords(roots, [None, 5, None, 7, None, 5, None, 8], one - 12), 74, 80, 92, 40)
    b.play(DRUMS, beats("X-oxX-ox" * 12, drum=LOW_WOOD, loud=70) + [(at, 1, TRIANGLE, 52) for at in range(2, 48, 4)], volume=86, echo=50)
    b.play(TAIKO, beats("x---o---" * 12, drum=52, loud=84), volume=92, echo=50)
    return b


def legend():
    """Before the game: an old story begins."""
    air = """6:3 5:.5 6:.5 | 3:4 | 2 3 5 6 | 1':2 6:2 |  6 1' 2':1.5 3':.5 | 2' 1' 6:2 | 5 6:.5 5:.5 3 2 | 6,:4 |"""
    one, roots = 60, "6,,3,,2,,1, 6,,2,,3,,6,,"
    b = Band(66, 32, 13)
    b.play(SHAKUHACHI, tune(air, one + 12), 78, 96, 60, 100, slide=0.5, swell=True)
    b.play(KOTO, chords(roots, [0, None, 5, None, 8, 7, 5, None], one), 74, 92, 76, 80)
    b.play(SLOW_STRINGS, [(i * 4, 4.2, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7, p + 12)], 54, 58, 64, 100)
    b.play(TAIKO, [(at, 2, 45, force) for at, force in ((0, 84), (8, 60), (16, 84), (24, 60), (31, 44), (31.5, 56))], volume=100, echo=100)
    return b


def victory():
    air = """5:.5 5:.25 5:.25 1' 1':.5 2':.5 3' | 2':.5 1':.5 2' 3':2 | 5:.5 5:.25 5:.25 1' 2':.5 1':.5 6 | 5:.5 6:.5 1':3 |"""
    one, roots = 62, "1,2,6,,1, 1,6,,5,,1,"
    b = Band(116, 32, 15)
    b.play(HORN, tune(air, one), 96, 84, 56, 70, hold=0.9)
    b.play(SHAWM, tune(air, one), 88, 74, 74, 70, hold=0.9)
    b.play(STRINGS, [(i * 4, 4, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7, p + 12)], 70, 80, 64, 70)
    b.play(DULCIMER, chords(roots, [0, 3, 5, 7, 8, 7, 5, 3] * 2, one), 60, 80, 84, 50)
    b.play(KOTO, [(n[0] + 16,) + n[1:] for n in tune("3' 2':.5 1':.5 2':2 | 1' 6:.5 1':.5 6:2 | 5 6:.5 1':.5 2' 6 | 1':4", one)], 92, 104, 60, 60)
    b.play(TAIKO, beats("X-xxX-x- X-xxX-xx X-xxX-x- X-xxXXXX" + "X---x-o- X---x-oo" * 2, drum=48, loud=114), volume=112, echo=60)
    b.play(DRUMS, [(0, 4, CRASH, 84), (14, 4, CRASH, 60)], volume=84, echo=70)
    return b


def defeat():
    air = """6:2 5 3 | 2:3 1 | 3:1.5 2:.5 1 6, | 6,:4 |"""
    one, roots = 60, "6,,2,,3,,6,,"
    b = Band(62, 16, 17)
    b.play(FIDDLE, tune(air, one), 74, 92, 58, 100, hold=1.02, slide=-0.4, swell=True)
    b.play(SLOW_STRINGS, [(i * 4, 4.2, q) for i, (_, _, p) in enumerate(tune(roots, one)) for q in (p, p + 7)], 54, 60, 70, 100)
    b.play(KOTO, chords(roots, [0, None, None, 5, None, None, 3, None], one), 62, 80, 84, 90)
    b.play(TAIKO, [(0, 2, 41, 84), (8, 2, 41, 70)], volume=104, echo=100)
    return b


def rings(tones, seconds, rise=0.0):
    """Metal: tones (pitch, strength, seconds until it has faded), each in a slightly different place."""
    t = np.arange(int(seconds * RATE)) / RATE
    dice = np.random.default_rng(4)
    out = np.zeros((2, len(t)))
    for pitch, strength, fade in tones:
        wave = strength * np.sin(2 * np.pi * pitch * t + dice.uniform(0, 6)) * np.exp(-t * 5 / fade) * (1 - np.exp(-t / max(rise * pitch / 1000, 0.0006)))
        side = dice.uniform(0.3, 0.7)
        out += np.stack([wave * (1 - side), wave * side])
    return out


def hiss(seconds, low, high, fade, seed=1):
    """A breath of noise between two pitches."""
    size = int(seconds * RATE)
    noise = np.random.default_rng(seed).normal(0, 1, (2, size))
    f = np.fft.rfftfreq(size, 1 / RATE)
    band = np.exp(-(np.log(np.maximum(f, 1) / np.sqrt(low * high)) / np.log(high / low) * 2) ** 2)
    t = np.arange(size) / RATE
    return np.fft.irfft(np.fft.rfft(noise) * band, size) * np.exp(-t * 5 / fade) * np.minimum(t / 0.002, 1)


def mixed(*layers):
    """Sounds with the second at which each begins, over one another."""
    size = max(int(at * RATE) + sound.shape[1] for at, sound in layers)
    out = np.zeros((2, size))
    for at, sound in layers:
        out[:, int(at * RATE):int(at * RATE) + sound.shape[1]] += sound
    return out


def struck(program, notes, seconds, echo=40):
    return Band(60, 0, 2).play(program, notes, echo=echo).render(tail=seconds)


def click():
    return struck(DRUMS, [(0, 0.1, HIGH_WOOD, 70)], 0.16, 0)


def page():
    return mixed((0, 0.25 * hiss(0.22, 1800, 7000, 0.2)), (0.05, struck(KOTO, [(0, 0.6, 69, 88), (0.09, 0.8, 76, 80)], 1.1)))


def coins():
    layers = []
    for i, at in enumerate((0, 0.055, 0.1, 0.17, 0.21, 0.3)):
        base = (5200, 6100, 4700, 5600, 6600, 5000)[i]
        layers.append((at, (1 - 0.1 * i) * rings([(base, 0.5, 0.22), (base * 1.51, 0.32, 0.16), (base * 2.17, 0.18, 0.1), (base * 0.57, 0.2, 0.09)], 0.4)))
    return mixed(*layers)


def drum():
    return struck(TAIKO, [(0, 1, 45, 122)], 1.4, 70)


def blow():
    """Blade on blade, and the weight behind it."""
    steel = rings([(1870, 0.5, 0.5), (2790, 0.5, 0.42), (3940, 0.45, 0.34), (5230, 0.35, 0.28), (7110, 0.25, 0.2), (1240, 0.25, 0.25)], 0.6)
    return mixed((0, 0.35 * hiss(0.14, 1500, 6000, 0.16)), (0.05, 0.5 * steel), (0.05, 0.8 * hiss(0.1, 2500, 9000, 0.06, 2)), (0.05, 1.6 * struck(TAIKO, [(0, 0.3, 52, 118)], 0.5, 20)))


def gong():
    """The low tones come at once, the high ones bloom after them."""
    dice = np.random.default_rng(8)
    tones = [(98, 0.9, 5), (147, 0.6, 4.6), (196.6, 0.7, 4.4), (262, 0.45, 4), (311, 0.4, 3.6)]
    tones += [(p, 0.5 * (400 / p) ** 0.7, 3.4 * (400 / p) ** 0.5) for p in np.sort(dice.uniform(380, 3800, 46))]
    return mixed((0, rings(tones, 4.5, 0.09)), (0, 1.2 * struck(TAIKO, [(0, 1, 43, 90)], 1.5, 60)))


MUSIC = {"bg_maincity": city, "bg_battle": battle, "bg_worldmap": realm, "bg_country_crash": war, "bg_goldmine": mine, "bg_createUser": legend,
         "bg_win": victory, "bg_lose": defeat}
EFFECTS = {"effect_click": (click, -27), "effect_clickCountry": (page, -20), "effect_coins": (coins, -23), "effect_drum": (drum, -16),
           "effect_blow": (blow, -17), "effect_gong": (gong, -17)}


if __name__ == "__main__":
    os.makedirs("res/sound", exist_ok=True)
    for name, piece in MUSIC.items():
        sound = level(piece().loop(), -20)
        save("res/sound/%s.mp3" % name, sound, 6)
        print("%s: %.1f s, %.1f dB, peak %.2f, step at the seam %.4f" % (name, sound.shape[1] / RATE, loudness(sound), np.abs(sound).max(), np.abs(sound[:, 0] - sound[:, -1]).max()))
    for name, (effect, loud) in EFFECTS.items():
        sound = effect()
        end = min(sound.shape[1], 2000)
        sound[:, -end:] *= np.linspace(1, 0, end)
        sound = level(sound, loud)
        save("res/sound/%s.mp3" % name, sound, 4)
        print("%s: %.2f s, %.1f dB, peak %.2f" % (name, sound.shape[1] / RATE, loudness(sound), np.abs(sound).max()))
