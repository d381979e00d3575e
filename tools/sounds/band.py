"""Instruments of a sound font play what is written in numbered notation; the result is cut so that it can go round without end."""
import ctypes
import random
import re

import numpy as np

RATE = 44100
FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"

# Programs of the font
DULCIMER, PIZZICATO, HARP, TIMPANI, STRINGS, SLOW_STRINGS, HORN, FLUTE = 15, 45, 46, 47, 48, 49, 60, 73
SHAKUHACHI, SHAMISEN, KOTO, FIDDLE, SHAWM, BELL, WOOD, TAIKO, CELLO, CONTRABASS, XYLOPHONE, TROMBONE = 77, 106, 107, 110, 111, 112, 115, 116, 42, 43, 13, 57
DRUMS = -1  # the percussion channel: a note is a drum
CRASH, CHINA, LOW_TOM, RIM, HIGH_WOOD, LOW_WOOD, TRIANGLE = 49, 52, 41, 37, 76, 77, 81
STEPS = {1: 0, 2: 2, 3: 4, 4: 5, 5: 7, 6: 9, 7: 11}


def tune(text, one):
    """Notes [beat, beats, pitch] of lines like "3:1.5 5:.5 6, 0:2 | 1'": a step of the scale, octaves up ' or down ,, and its beats.
    `one` is the pitch of step 1."""
    at, notes = 0, []
    for step, marks, beats in re.findall(r"([0-7])([',]*)(?::([\d.]+))?", text):
        length = float(beats or 1)
        if step != "0":
            notes.append((at, length, one + STEPS[int(step)] + 12 * (marks.count("'") - marks.count(","))))
        at += length
    return notes


def beats(pattern, step=0.5, drum=60, loud=100):
    """Blows of a drum: X loud, x soft, o hardly to be heard, - a rest."""
    force = {"X": 1, "x": 0.72, "o": 0.45}
    return [(i * step, step, drum, loud * force[c]) for i, c in enumerate(pattern.replace("|", "").replace(" ", "")) if c in force]


class Band:
    """A piece of that many beats. Every player has a channel; who plays is a little uneven, as people are."""

    def __init__(self, tempo, length, seed=1):
        self.beat, self.length = 60 / tempo, length
        self.events, self.channels, self.dice = [], [], random.Random(seed)

    def player(self, program, volume=100, pan=64, echo=50):
        self.channels.append((program, volume, pan, echo))
        number = len(self.channels) - 1
        return number + (number >= 9) if program != DRUMS else 9

    def play(self, program, notes, loud=88, volume=100, pan=64, echo=50, hold=0.96, slide=0, swell=False):
        """`slide`: notes begin that many half steps lower. `swell`: long notes grow."""
        channel = self.player(program, volume, pan, echo)
        for note in notes:
            at, length, pitch = note[:3]
            force = note[3] if len(note) > 3 else loud * (1.06 if at % 4 == 0 else 1 if at % 1 == 0 else 0.9)
            start = at * self.beat + self.dice.gauss(0, 0.005)
            force = max(1, min(127, round(force + self.dice.gauss(0, 3))))
            again = min(((other[0] - at - 1e-6) % max(self.length, 1) for other in notes if other[2] == pitch), default=length)
            end = (at + min(length * hold, again - 0.03)) * self.beat  # or its end would silence the same note struck anew
            self.events.append((start, 1, "on", channel, pitch, force))
            self.events.append((end, 0, "off", channel, pitch, 0))
            if slide and length >= 1:
                for i in range(9):
                    self.events.append((start + i * 0.012, 2, "bend", channel, round(8192 - slide * 4096 * (1 - i / 8)), 0))
            if swell and length >= 1.5:
                for i in range(13):
                    self.events.append((start + (end - start) * i / 12, 2, "express", channel, round(92 + 35 * np.sin(np.pi * i / 12)), 0))
        return self

    def render(self, tail=0):
        """The piece once as an array of two channels, and what rings on for so many seconds."""
        return self.perform(self.events_of(1), round((self.length * self.beat + tail) * RATE))

    def loop(self):
        """The piece to go round: it begins with what rings on from its end."""
        whole, blend = round(self.length * self.beat * RATE), RATE // 40
        sound = self.perform(self.events_of(3), 2 * whole + blend)
        share = np.linspace(0, 1, blend)
        turn = sound[:, whole:2 * whole]
        turn[:, :blend] = turn[:, :blend] * share + sound[:, 2 * whole:] * (1 - share)
        return turn

    def events_of(self, turns):
        whole = round(self.length * self.beat * RATE)
        return sorted((max(0, round(e[0] * RATE)) + turn * whole,) + e[1:] for turn in range(turns) for e in self.events)

    def perform(self, events, end):
        fluid = ctypes.CDLL("libfluidsynth.so.3")
        for name in ("new_fluid_settings", "new_fluid_synth"):
            getattr(fluid, name).restype = ctypes.c_void_p
        settings = ctypes.c_void_p(fluid.new_fluid_settings())
        for name, value in (("synth.sample-rate", RATE), ("synth.gain", 0.5), ("synth.reverb.room-size", 0.72), ("synth.reverb.damp", 0.35),
                            ("synth.reverb.level", 0.6), ("synth.reverb.width", 0.9)):
            fluid.fluid_settings_setnum(settings, name.encode(), ctypes.c_double(value))
        synth = ctypes.c_void_p(fluid.new_fluid_synth(settings))
        font = fluid.fluid_synth_sfload(synth, FONT.encode(), 1)
        assert font >= 0, FONT
        number = 0
        for program, volume, pan, echo in self.channels:
            channel = 9 if program == DRUMS else number + (number >= 9)
            number += 1
            fluid.fluid_synth_program_select(synth, channel, font, 128 if program == DRUMS else 0, 48 if program == DRUMS else program)
            for control, value in ((7, volume), (10, pan), (91, echo), (93, 0)):
                fluid.fluid_synth_cc(synth, channel, control, value)

        left, right, done = [], [], 0

        def write(to):
            nonlocal done
            if to <= done:
                return
            a, b = np.zeros(to - done, np.float32), np.zeros(to - done, np.float32)
            fluid.fluid_synth_write_float(synth, to - done, a.ctypes.data_as(ctypes.c_void_p), 0, 1, b.ctypes.data_as(ctypes.c_void_p), 0, 1)
            left.append(a)
            right.append(b)
            done = to
        for at, _, kind, channel, one, other in events:
            if at > end:
                break
            write(at)
            if kind == "on":
                fluid.fluid_synth_noteon(synth, channel, one, other)
            elif kind == "off":
                fluid.fluid_synth_noteoff(synth, channel, one)
            elif kind == "bend":
                fluid.fluid_synth_pitch_bend(synth, channel, min(one, 16383))
            else:
                fluid.fluid_synth_cc(synth, channel, 11, one)
        write(end)
        fluid.delete_fluid_synth(synth)
        fluid.delete_fluid_settings(settings)
        return np.stack([np.concatenate(left), np.concatenate(right)])


def loudness(sound):
    """As an ear takes it, in decibels below full: low tones count less, high ones more; pauses don't count."""
    size = 1 << (sound.shape[1] - 1).bit_length()
    f = np.fft.rfftfreq(size, 1 / RATE)
    weight = (f / np.sqrt(f * f + 60.0 ** 2)) ** 2 * (1 + 0.58 * f * f / (f * f + 1600.0 ** 2))
    heard = np.fft.irfft(np.fft.rfft(sound, size) * weight, size)[:, :sound.shape[1]]
    block = min(RATE * 2 // 5, sound.shape[1])
    power = np.array([np.sum(np.mean(heard[:, i:i + block] ** 2, 1)) for i in range(0, sound.shape[1] - block + 1, max(block // 4, 1))])
    return 10 * np.log10(np.mean(power[power > power.max() / 10]) + 1e-12) - 0.69


def level(sound, target, ceiling=0.89):
    """Brings a sound to that loudness; peaks above the ceiling are bent softly."""
    for _ in range(3):
        sound = sound * 10 ** ((target - loudness(sound)) / 20)
        knee = ceiling * 0.7
        over = np.abs(sound) > knee
        sound = np.where(over, np.sign(sound) * (knee + (ceiling - knee) * np.tanh((np.abs(sound) - knee) / (ceiling - knee))), sound)
    return sound


def save(path, sound, quality=5):
    """An MP3 whose header tells the exact length, so that it goes round without a gap."""
    lame = ctypes.CDLL("libmp3lame.so.0")
    lame.lame_init.restype = ctypes.c_void_p
    code = ctypes.c_void_p(lame.lame_init())
    lame.lame_set_in_samplerate(code, RATE)
    lame.lame_set_num_channels(code, 2)
    lame.lame_set_VBR(code, 4)
    lame.lame_set_VBR_q(code, quality)
    lame.lame_set_quality(code, 2)
    assert lame.lame_init_params(code) == 0
    data = np.ascontiguousarray(np.clip(sound.T, -1, 1) * 32767).astype(np.int16)
    room = len(data) * 2 + 20000
    out = (ctypes.c_ubyte * room)()
    size = lame.lame_encode_buffer_interleaved(code, data.ctypes.data_as(ctypes.c_void_p), len(data), out, room)
    size += lame.lame_encode_flush(code, ctypes.byref(out, size), room - size)
    head = (ctypes.c_ubyte * 4000)()
    lame.lame_get_lametag_frame.restype = ctypes.c_size_t
    tag = lame.lame_get_lametag_frame(code, head, ctypes.c_size_t(4000))
    lame.lame_close(code)
    with open(path, "wb") as file:
        file.write(bytes(head)[:tag] + bytes(out)[tag:size])
