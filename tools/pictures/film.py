#!/usr/bin/env python3
"""Makes the opening film res/qel_cg.mp4, pictures and sound. Run from the repo's root; needs python3-cairo and ffmpeg."""
import array
import math
import os
import random
import subprocess
import tempfile
import wave

import cairo

from start import country, draw_logo, fade, line, picture, rgb, word

W, H, FPS, SECONDS, RATE = 960, 640, 24, 16, 44100


def ease(t):
    t = min(max(t, 0), 1)
    return t * t * (3 - 2 * t)


def appear(t, start, end, soft=0.7):
    """How much of something shows that comes and goes at those times."""
    return ease((t - start) / soft) * (1 - ease((t - end + soft) / soft))


def ridge(height, rough, seed):
    dice = random.Random(seed)
    tops = [(x, height + dice.uniform(-rough, rough)) for x in range(-100, W + 500, 90)]
    return line(tops, seed)


RIDGES = [(ridge(330, 70, 11), "#8e8a86", 0.25), (ridge(410, 60, 12), "#5d5550", 0.5), (ridge(490, 40, 13), "#342c28", 0.85)]


def land(c, t, sky, ground):
    c.set_source(fade(rgb(sky[0]), rgb(sky[1]), 0, H))
    c.paint()
    sun = cairo.RadialGradient(640, 270 - t * 9, 10, 640, 270 - t * 9, 150)
    sun.add_color_stop_rgba(0, *rgb("#ffdf9a"))
    sun.add_color_stop_rgba(0.36, *rgb("#ff9a4a"))
    sun.add_color_stop_rgba(0.4, *rgb("#ff7a3a", 0.35))
    sun.add_color_stop_rgba(1, *rgb("#ff7a3a", 0))
    c.set_source(sun)
    c.paint()
    for points, colour, speed in RIDGES:
        c.new_path()
        for x, y in points:
            c.line_to(x - t * 14 * speed, y)
        c.line_to(W + 600, H)
        c.line_to(-200, H)
        c.close_path()
        c.set_source(fade(rgb(colour), rgb(ground), 300, H))
        c.fill()


def soldier(c, x, y, step, size):
    """A spearman in the dark, seen from the side."""
    c.save()
    c.translate(x, y - abs(math.sin(step)) * 3 * size)
    c.scale(size, size)
    c.set_line_width(7)
    for swing in (math.sin(step), -math.sin(step)):
        c.move_to(0, -24)
        c.line_to(swing * 11, 0)
        c.stroke()
    c.move_to(-10, -22)
    c.curve_to(-9, -50, -6, -56, 0, -57)
    c.curve_to(7, -56, 9, -50, 11, -22)
    c.close_path()
    c.fill()
    c.arc(1, -64, 7.5, 0, 2 * math.pi)
    c.fill()
    c.move_to(-8, -66)
    c.line_to(1, -84)
    c.line_to(10, -66)
    c.close_path()
    c.fill()
    c.set_line_width(2.6)
    c.move_to(12, -10)
    c.line_to(17, -112)
    c.stroke()
    c.move_to(14, -110)
    c.line_to(18, -130)
    c.line_to(21, -110)
    c.close_path()
    c.fill()
    c.restore()


def banner(c, x, y, t, sign, colour):
    c.set_source_rgba(*rgb("#1b1412"))
    c.rectangle(x - 3, y - 250, 6, 250)
    c.fill()
    wind = [math.sin(t * 5 + k) * 6 for k in range(5)]
    c.move_to(x, y - 245)
    c.curve_to(x + 40, y - 245 + wind[0], x + 80, y - 250 + wind[1], x + 122, y - 242 + wind[2])
    c.line_to(x + 112 + wind[3], y - 150 + wind[2])
    c.curve_to(x + 80, y - 156 + wind[1], x + 40, y - 150 + wind[0], x, y - 150)
    c.close_path()
    c.set_source_rgba(*rgb(colour))
    c.fill()
    word(c, sign, x + 56, y - 198 + wind[1] / 2, 62, rgb("#fbe9c2"))


def march(c, t):
    land(c, t + 6, ("#3a1a1c", "#d0552c"), "#160d0c")
    c.set_source_rgba(*rgb("#120b0a"))
    for row, (y, size, speed) in enumerate(((520, 0.8, 40), (585, 1.15, 62), (660, 1.6, 90))):
        for i in range(-3, 18):
            soldier(c, i * 78 * size + (t * speed) % (78 * size), y, t * 7 + i * 1.7 + row, size)
        if row == 0:
            for x, sign, colour in ((170, "魏", "#2d5278"), (430, "蜀", "#2f7a50"), (690, "吴", "#b03a24")):
                banner(c, x + t * 12, 560, t, sign, colour)
            c.set_source_rgba(*rgb("#120b0a"))
    dice = random.Random(5)
    for _ in range(70):  # sparks
        x, y, speed = dice.uniform(0, W), dice.uniform(0, H), dice.uniform(30, 110)
        c.arc((x + t * speed) % W, (y - t * speed) % H, dice.uniform(1, 2.6), 0, 2 * math.pi)
        c.set_source_rgba(*rgb("#ffb45a", dice.uniform(0.3, 0.9)))
        c.fill()


def realm(c, t):
    c.set_source(fade(rgb("#2a201a"), rgb("#120d0b"), 0, H))
    c.paint()
    c.save()
    grow = 0.78 + t * 0.015  # a high window shows the middle half
    c.translate(W / 2, 278)
    c.scale(grow, grow)
    c.translate(-280, -235)
    c.set_source_surface(MAP, 0, 0)
    c.paint()
    for i, key in enumerate(("wei", "shu", "wu")):
        c.push_group()
        country(c, key, True)
        c.pop_group_to_source()
        c.paint_with_alpha(ease((t - 0.7 - i * 0.7) / 0.4))
    c.restore()


def name(c, t):
    land(c, t + 14, ("#20130f", "#a33c22"), "#0d0807")
    glow = cairo.RadialGradient(W / 2, 290, 10, W / 2, 290, 430)
    glow.add_color_stop_rgba(0, *rgb("#ffd88a", 0.75 * math.exp(-t * 0.6)))
    glow.add_color_stop_rgba(1, *rgb("#ffd88a", 0))
    c.set_source(glow)
    c.paint()
    c.save()
    size = 0.98 + 1.6 * (1 - ease(t / 0.35))
    c.translate(W / 2, 290)
    c.scale(size, size)
    c.translate(-238, -75)
    c.push_group()
    draw_logo(c)
    c.pop_group_to_source()
    c.paint_with_alpha(ease(t / 0.3))
    c.restore()


SCENES = [  # start, end, picture, words
    (0, 4.2, lambda c, t: land(c, t, ("#d9c6a0", "#f0b27a"), "#241c18"), "东汉末年，天下大乱"),
    (4.2, 8.4, realm, "群雄并起，三分天下"),
    (8.4, 12.2, march, "烽火千里，谁主沉浮"),
    (12.2, SECONDS + 1, name, ""),
]


def frame(c, t):
    start, end, draw, words = next(scene for scene in SCENES if t < scene[1])
    draw(c, t - start)
    if words:
        shade = fade(rgb("#000000", 0), rgb("#000000", 0.65), 410, H)
        c.set_source(shade)
        c.paint()
        c.push_group()
        word(c, words, W / 2, 500, 40,  # a long window shows the middle two thirds
              rgb("#fbefd2"), "#1a100c", 6)
        c.pop_group_to_source()
        c.paint_with_alpha(appear(t, start + 0.3, end - 0.1))
    dark = 1 - appear(t, start, min(end, SECONDS), 0.35)
    c.set_source_rgba(0, 0, 0, dark)
    c.paint()


def add(track, at, sound, loud):
    first = int(at * RATE)
    for i, value in enumerate(sound[:len(track) - first]):
        track[first + i] += value * loud


def drum(deep=62, seconds=1.1):
    dice = random.Random(2)
    sound, phase = [], 0
    for i in range(int(seconds * RATE)):
        t = i / RATE
        phase += 2 * math.pi * (deep + 70 * math.exp(-t * 30)) / RATE
        sound.append(math.sin(phase) * math.exp(-t * 4.5) + dice.uniform(-1, 1) * 0.35 * math.exp(-t * 60))
    return sound


def pluck(pitch, seconds=2.6):
    """A plucked string: noise that runs around and loses its edges."""
    dice = random.Random(int(pitch))
    ring = [dice.uniform(-1, 1) for _ in range(int(RATE / pitch))]
    ring = [(a + b) / 2 for a, b in zip(ring, ring[1:] + ring[:1])]
    sound = []
    for i in range(int(seconds * RATE)):
        k = i % len(ring)
        sound.append(ring[k])
        ring[k] = 0.4985 * (ring[k] + ring[(k + 1) % len(ring)])
    return sound


def music(file):
    track = [0.0] * (SECONDS * RATE)
    notes = {"d": 146.8, "f": 174.6, "g": 196.0, "a": 220.0, "c": 261.6, "D": 293.7, "F": 349.2, "G": 392.0, "A": 440.0}
    strings = {key: pluck(pitch) for key, pitch in notes.items()}
    tune = [(0.3, "d"), (0.9, "a"), (1.2, "D"), (2.0, "c"), (2.4, "a"), (3.2, "g"), (4.3, "d"), (4.9, "D"), (5.3, "F"), (5.6, "G"), (6.3, "F"),
            (6.7, "D"), (7.3, "c"), (7.7, "a"), (8.5, "D"), (8.8, "D"), (9.2, "F"), (9.5, "G"), (9.9, "A"), (10.4, "G"), (10.7, "F"), (11.1, "G"),
            (11.5, "A"), (12.3, "d"), (12.3, "a"), (12.3, "D"), (12.34, "A"), (13.6, "G"), (14.0, "F"), (14.4, "D")]
    for at, key in tune:
        add(track, at, strings[key], 0.5)
    beat = drum()
    for at in (4.3, 5.0, 5.7, 6.4):
        add(track, at, beat, 0.5)
    at = 8.4
    while at < 12:
        add(track, at, beat, 0.55)
        add(track, at + 0.24, beat, 0.3)
        at += 0.48
    add(track, 12.25, drum(48, 2.5), 1.0)
    loudest = max(abs(value) for value in track)
    fadeOut = RATE * 2
    samples = array.array("h", (int(v / loudest * 29000 * min(1, (len(track) - i) / fadeOut)) for i, v in enumerate(track)))
    with wave.open(file, "wb") as out:
        out.setnchannels(1)
        out.setsampwidth(2)
        out.setframerate(RATE)
        out.writeframes(samples.tobytes())


if __name__ == "__main__":
    MAP = cairo.ImageSurface.create_from_png("res/creatRole_mapbkg.png")
    with tempfile.TemporaryDirectory() as folder:
        sound = os.path.join(folder, "sound.wav")
        music(sound)
        encoder = subprocess.Popen(
            ["ffmpeg", "-y", "-loglevel", "error", "-f", "rawvideo", "-pix_fmt", "bgra", "-s", f"{W}x{H}", "-r", str(FPS), "-i", "-", "-i", sound,
             "-c:v", "libx264", "-pix_fmt", "yuv420p", "-crf", "27", "-preset", "slow", "-c:a", "aac", "-b:a", "96k", "-movflags", "+faststart",
             "-map_metadata", "-1", "res/qel_cg.mp4"], stdin=subprocess.PIPE)
        surface, c = picture(W, H)
        for i in range(SECONDS * FPS):
            frame(c, i / FPS)
            surface.flush()
            encoder.stdin.write(bytes(surface.get_data()))
        encoder.stdin.close()
        encoder.wait()
