"""Music. Every piece is a loop whose last bar leads into the first."""
from tones import *


def line(tape, text, key, beat, make, level, side=0.0, start=0):
    """Nobody plays like a clock: each note comes a little early or late, and every bar breathes."""
    for note, at, length in melody(text):
        touch = level * (1.0 if at % 4 == 0 else .86) * random.uniform(.9, 1.06)
        tape.add(make(pitch(note, key), length * beat), (start + at) * beat + random.uniform(0, .014), touch, side)


def silk(soft=.5, ring=3.0):
    return lambda hz, length: string(hz, ring, soft, ring, press=1 if length > 1.6 else 0)


def chords(bars, figure):
    """One bar for each root; the figure picks from its broken chord."""
    rows = {'1': "1, 5, 1 3 5", '5': "5,, 2, 5, 2 3", '6': "6,, 3, 6, 1 3"}
    return ' | '.join(figure.format(*rows[root].split()) for root in bars)


def spring_village():
    key, beat = 392.0, 60 / 68
    tape = Tape(64 * beat, loops=True)
    question = "5 3:.5 5:.5 6 5 | 3 2:.5 3:.5 5:2"
    first = question + "| 6 1':.5 6:.5 5 3 | 2 3:.5 2:.5 1:2"
    second = "5:1.5 3:.5 5:.5 6:.5 1' | 6 5:.5 6:.5 3:2 | 5 6:.5 5:.5 3 2 | 1:.5 2:.5 3 2:2"
    high = "1':1.5 2':.5 1' 6 | 5:.5 6:.5 1' 6:2 | 3:.5 5:.5 6 5 3 | 2 5 3:.5 2:1.5"
    home = question + "| 6 5:.5 3:.5 2 3 | 1:3 -"
    line(tape, first, key, beat, silk(.4), .62, -.15)
    line(tape, second, key, beat, flute, .27, .2, 16)
    line(tape, high, key, beat, flute, .25, .2, 32)
    line(tape, "-:2 6:.5 5:.5 3 | -:2 3:.5 5:.5 6 | -:2 1':.5 6:.5 5 | -:2 5:.5 6:.5 5", key, beat, silk(.4), .3, -.3, 32)
    line(tape, home, key, beat, silk(.4), .62, -.15, 48)
    line(tape, "-:8 3:2 6:1 5:1 | 3:3 -", key, beat, flute, .15, .25, 48)
    line(tape, chords('1161116561651151', '{0} {1}:.5 {2}:.5 {3} {2}:.5 {4}:.5'), key / 2, beat, silk(.8), .3, .1)
    return tape.save('SpringVillage', -24, 42)


def menu():
    key, beat = 293.66, 60 / 62
    tape = Tape(64 * beat, loops=True)
    asks = "6,:2 1 2 | 3:3 5:.5 3:.5 | 5 3 2 1 | 2:4"
    answers = "3:2 5 6 | 5:1.5 3:.5 2:2 | 1 2 3:.5 2:.5 1 | 6,:4"
    line(tape, asks + '|' + answers, key, beat, silk(.6, 3.6), .62, -.1)
    line(tape, "6:3 1' | 5 6 3:2 | 2 3 5 6 | 3:4", key, beat, flute, .28, .2, 32)
    line(tape, "6:2 1' 2' | 1' 6 5:2 | 3 5:.5 3:.5 2 1 | 6,:3 -", key, beat, flute, .26, .2, 48)
    line(tape, "-:3 3:.5 5:.5 | -:2 1':.5 6:.5 5 | -:4 | -:1 6:.5 5:.5 3:2", key, beat, silk(.5), .3, -.3, 32)
    line(tape, "-:3 6:.5 5:.5 | -:2 3:.5 5:.5 6 | -:4 | -:1 3:.5 5:.5 6:2", key, beat, silk(.5), .3, -.3, 48)
    line(tape, chords('6165615661616156', '{0} {1} {2}:.5 {3}:1.5'), key, beat, silk(.9, 3.6), .3, .12)
    line(tape, "3':4 | -:4 | 6' | -:27 | 5':4 | -:8 | 6':4", key, beat, lambda hz, _: bell(hz, 2.6), .03, .5, 12)
    return tape.save('Menu', -24, 50)
