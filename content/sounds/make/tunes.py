"""Music. Every piece begins softly, ends at rest, and stands beside any other."""
from tones import *


def line(tape, text, key, beat, make, level, side=0.0, start=0):
    """Nobody plays like a clock: each note comes a little early or late, and every bar breathes."""
    for note, at, length in melody(text):
        touch = level * (1.0 if at % 4 == 0 else .86) * random.uniform(.9, 1.06)
        tape.add(make(pitch(note, key), length * beat), (start + at) * beat + random.uniform(0, .014), touch, side)


def silk(soft=.5, ring=3.0):
    return lambda hz, length: string(hz, ring, soft, ring, press=1 if length > 1.6 else 0)


def low_flute(hz, length): return flute(hz / 2, length, 1.5)


def chime(hz, _): return bell(hz * 2, 2.2)


def chords(bars, figure):
    """One bar for each root; the figure picks from its broken chord."""
    rows = {'1': "1, 5, 1 3 5", '2': "2, 6, 2 5 6", '5': "5,, 2, 5, 2 3", '6': "6,, 3, 6, 1 3"}
    return ' | '.join(figure.format(*rows[root].split()) for root in bars)


def piece(name, key, tempo, bars, figure, *lines, harp=.3, room=45):
    """Lines are (beat of its start, melody, instrument, level, side). The last notes ring for a bar."""
    beat = 60 / tempo
    tape = Tape((len(bars) + 1) * 4 * beat, loops=True)
    for start, text, make, level, side in lines: line(tape, text, key, beat, make, level, side, start)
    line(tape, chords(bars, figure), key / 2, beat, silk(.8, 3.4), harp, .1)
    return tape.save(name, -21.5, room, calm=True)


WAVES, STEPS_UP, WIDE = '{0} {1}:.5 {2}:.5 {3} {2}:.5 {4}:.5', '{0}:.5 {1}:.5 {2}:.5 {3}:.5 {4}:2', '{0} {1} {2}:.5 {3}:1.5'


def spring_village():
    question = "5 3:.5 5:.5 6 5 | 3 2:.5 3:.5 5:2"
    return piece(
        'SpringVillage', 392.0, 68, '1161116561651151', WAVES,
        (0, question + "| 6 1':.5 6:.5 5 3 | 2 3:.5 2:.5 1:2", silk(.4), .62, -.15),
        (16, "5:1.5 3:.5 5:.5 6:.5 1' | 6 5:.5 6:.5 3:2 | 5 6:.5 5:.5 3 2 | 1:.5 2:.5 3 2:2", flute, .27, .2),
        (32, "1':1.5 2':.5 1' 6 | 5:.5 6:.5 1' 6:2 | 3:.5 5:.5 6 5 3 | 2 5 3:.5 2:1.5", flute, .25, .2),
        (32, "-:2 6:.5 5:.5 3 | -:2 3:.5 5:.5 6 | -:2 1':.5 6:.5 5 | -:2 5:.5 6:.5 5", silk(.4), .3, -.3),
        (48, question + "| 6 5:.5 3:.5 2 3 | 1:3 -", silk(.4), .62, -.15),
        (48, "-:8 3:2 6:1 5:1 | 3:3 -", flute, .15, .25), room=42)


def spring_river():
    """It goes with every term, as the river does."""
    first = "3:1.5 5:.5 6 5 | 3 2 1:2"
    return piece(
        'SpringRiver', 293.66, 64, '1655161261511651', WAVES,
        (0, first + "| 2:1.5 3:.5 5 3 | 2:4", flute, .27, .2),
        (16, "3:1.5 5:.5 6 1' | 2' 1' 6:2 | 5 6:.5 5:.5 3 2 | 1:4", flute, .27, .2),
        (32, "6:1.5 1':.5 2' 1' | 6 5 3:2 | 5:1.5 6:.5 5 3 | 2 3 5:2", silk(.4), .6, -.2),
        (48, first + "| 2 3:.5 2:.5 6, 2 | 1:4", silk(.4), .6, -.2),
        (48, "-:8 5:2 3 5 | 3:4", flute, .16, .25))


# ---- Beginning of Spring and Rain Water: strings, and drops of melting ice ------------------------------------------

def spring_thaws():
    return piece(
        'SpringThaws', 392.0, 60, '1165125116651251', WIDE,
        (0, "1:1.5 2:.5 5:2 | -:1 6:.5 5:.5 3:2 | 2:1.5 3:.5 1 6, | 5,:4", silk(.35, 3.6), .62, -.15),
        (16, "1:1.5 2:.5 5:2 | 6 1':.5 6:.5 5:2 | 3 5 2:.5 3:.5 2 | 1:4", silk(.35, 3.6), .62, -.15),
        (32, "5:2 6 1' | 2':1.5 1':.5 6:2 | 5 3 6 5 | 3:4", silk(.35, 3.6), .55, .2),
        (48, "2 3:.5 5:.5 3:2 | 2 1 6,:2 | 1:1.5 2:.5 3 2 | 1:4", silk(.35, 3.6), .62, -.15),
        (0, "-:6 5':.5 3':1.5 | -:7 6' | -:13 3':.5 5':2.5 | -:9 1'' | -:5 6':.5 5':.5 3' | -:10 5'", chime, .035, .5))


def spring_morning():
    return piece(
        'SpringMorning', 349.23, 66, '1652165116521651', WAVES,
        (0, "5 6:.5 5:.5 3:2 | 5 1' 6:2 | 5 6:.5 5:.5 3 1 | 2:4", silk(.45), .6, -.2),
        (16, "3 5:.5 3:.5 2:2 | 1 2 3:2 | 5 3:.5 2:.5 1 6, | 1:4", silk(.45), .6, -.2),
        (32, "1':1.5 6:.5 5 6 | 3 5 6:2 | 1':1.5 2':.5 1' 6 | 5:4", flute, .24, .2),
        (48, "6 5:.5 3:.5 5:2 | 2 3 1:2 | 2 3:.5 5:.5 3 2 | 1:4", silk(.45), .6, -.2),
        (0, "-:15 6' | -:15 5' | -:15 3' | -:14 1''", chime, .035, .5))


# ---- Awakening of Insects and Spring Equinox: short bright strings, quick feet -------------------------------------

def hopping(hz, _): return string(hz, 1.1, .2, 1.1, nail=.08)


def spring_sprouts():
    return piece(
        'SpringSprouts', 392.0, 84, '11651165166561511165', STEPS_UP,
        (0, "1:.5 2:.5 3 5 3 | 6:.5 5:.5 3 5:2 | 6:.5 1':.5 6 5 3 | 2:.5 3:.5 5 2:2", hopping, .66, -.2),
        (16, "1:.5 2:.5 3 5 3 | 6:.5 5:.5 6 1':2 | 6:.5 5:.5 3 2 3 | 1:3 -", hopping, .66, -.2),
        (32, "5:.5 6:.5 1' 6 1' | 2':.5 1':.5 6 5:2 | 3:.5 5:.5 6 5 3 | 5:.5 3:.5 2 3:2", flute, .22, .25),
        (48, "6,:.5 1:.5 2 3 2 | 5:.5 3:.5 2 1:2 | 2:.5 3:.5 5 3 2 | 1:3 -", hopping, .66, -.2),
        (64, "3':.5 5':.5 3' 1' 6 | 5:.5 6:.5 1' 5:2 | 3:.5 5:.5 3 2 5 | 1:4", hopping, .5, .2), harp=.24, room=34)


def spring_peaches():
    return piece(
        'SpringPeaches', 329.63, 72, '1651165116251651', STEPS_UP,
        (0, "3 5:.5 6:.5 5:2 | 3 5:.5 3:.5 2:2 | 1 2:.5 3:.5 5 6 | 5:4", hopping, .62, .2),
        (16, "6 1':.5 6:.5 5:2 | 3 5:.5 3:.5 2:2 | 3 2:.5 1:.5 6, 2 | 1:4", hopping, .62, .2),
        (32, "5:1.5 3:.5 6:2 | 5:1.5 3:.5 2:2 | 1':1.5 6:.5 5 3 | 5:4", flute, .24, -.2),
        (32, "-:3 1':.5 6:.5 | -:3 5:.5 3:.5 | -:3 6:.5 5:.5 | -:2 3:.5 5:.5 6", hopping, .4, .3),
        (48, "3 5:.5 6:.5 5:2 | 6 5:.5 3:.5 2:2 | 3 2:.5 1:.5 2 6, | 1:4", hopping, .62, .2), harp=.26, room=38)


# ---- Pure Brightness and Grain Rain: a low flute over wide strings ------------------------------------------------

def spring_willows():
    return piece(
        'SpringWillows', 523.25, 60, '6126651661526126', WIDE,
        (0, "6,:3 1 | 2:1.5 3:.5 2:2 | 3 5 3 2 | 1 2 6,:2", low_flute, .34, .15),
        (16, "3:3 5 | 6:1.5 5:.5 3:2 | 2 3 1 2 | 6,:4", low_flute, .34, .15),
        (32, "6,:3 1 | 6,:1.5 5,:.5 3,:2 | 5, 6, 3, 5, | 2,:4", silk(.6, 3.6), .6, -.2),
        (48, "3:1.5 2:.5 1:2 | 2:1.5 1:.5 6,:2 | 5, 6, 1 2 | 6,:4", low_flute, .34, .15), room=52)


def spring_tea():
    return piece(
        'SpringTea', 293.66, 68, '6165615662516156', WAVES,
        (0, "6 5:.5 6:.5 3:2 | 5 3:.5 2:.5 3:2 | 2 3:.5 5:.5 6 1' | 6:4", silk(.6, 3.4), .6, -.2),
        (16, "1' 6:.5 5:.5 6:2 | 5 3:.5 2:.5 1:2 | 2 5 3:.5 2:.5 1 | 6,:4", silk(.6, 3.4), .6, -.2),
        (32, "3':2 6':2 | 5':1.5 6':.5 3':2 | 2':2 5':2 | 3':4", low_flute, .32, .2),
        (48, "6 5:.5 6:.5 3:2 | 2 3:.5 2:.5 1:2 | 2 3:.5 2:.5 1 2 | 6,:4", silk(.6, 3.4), .6, -.2),
        (48, "-:8 3':2 1' 2' | 6:4", low_flute, .2, .2), room=50)


# ---- weather, festival, the way between -----------------------------------------------------------------------------

def spring_rain():
    """Single notes fall from a roof, each into its own quiet."""
    return piece(
        'SpringRain', 349.23, 58, '6651612665126156', '{0}:2 {2}:2',
        (0, "6 -:1 3':.5 2':.5 1' | -:1 6 5:2 | -:1 3 5:.5 6:.5 1' | 6:4", silk(.3, 3.2), .55, -.3),
        (16, "3' -:1 2':.5 1':.5 6 | -:1 5 6:2 | -:1 2' 1':.5 6:.5 5 | 3:4", silk(.3, 3.2), .55, .3),
        (32, "6:3 5 | 3:2 5:2 | 6:1.5 1':.5 2':2 | 3':4", low_flute, .26, 0),
        (32, "-:2 1'':.5 6':1.5 | -:3 5' | -:1 3' 5':2 | -:2 6'", chime, .03, .5),
        (48, "6 -:1 3':.5 2':.5 1' | -:1 6 5:2 | -:1 3 2:.5 1:.5 2 | 6,:4", silk(.3, 3.2), .55, -.3), harp=.34, room=56)


def spring_festival():
    """Everybody is there: strings and flute together, and a drum that doesn't wake the children."""
    dance = "5:.5 6:.5 1' 6:.5 5:.5 3 | 5:.5 6:.5 5 3:2 | 2:.5 3:.5 5 6:.5 5:.5 3 | 2:.5 3:.5 2 1:2"
    turn = "1':.5 2':.5 1' 6:.5 1':.5 6 | 5:.5 6:.5 5 3:2 | 6:.5 1':.5 6 5:.5 3:.5 2 | 3:.5 5:.5 3 5:2"
    rest = "3 5 6:.5 5:.5 3 | 2 3 5:2 | 1' 6 5:.5 6:.5 3 | 2:.5 3:.5 2 1:2"
    skin = lambda _, __: knock(((98, 1, .3), (158, .5, .16), (330, .15, .06)))
    rim = lambda _, __: knock(((620, 1, .05), (1240, .4, .03)))
    return piece(
        'SpringFestival', 392.0, 92, '116511651651165111651651', STEPS_UP,
        (0, dance, hopping, .6, -.2), (16, dance, flute, .24, .2), (16, dance, hopping, .4, -.25),
        (32, turn, flute, .26, .2), (48, rest, silk(.4), .6, -.2), (64, turn, flute, .26, .2), (64, rest, silk(.6), .3, -.3),
        (80, dance, hopping, .6, -.2), (80, dance, flute, .16, .2),
        (0, "1:2.5 1:1.5 | " * 24, skin, .3, 0), (0, "-:1 1:2 1:.5 1:.5 | " * 24, rim, .07, .35), harp=.22, room=38)


def curtain():
    """Between two scenes: a breeze in paper, and chimes that hang somewhere behind it."""
    tape = Tape(24, loops=True)
    for hz, level, side, turns in (480, .3, -.5, 2), (900, .16, .5, 3):
        air = noise(24, hz, .8, loops=True)
        tape.add(shape(air, lambda t: 1 + .5 * math.sin(math.tau * turns * t / 24 + hz)), 0, level, side)
    for at, note in enumerate("1 5 2 6 3 5 1 6".split()): tape.add(string(pitch(note, 196), 4, .8, 4), at * 3, .5, -.2)
    for at, note in (1.4, "3'"), (1.7, "5'"), (5.2, "6'"), (8.9, "2'"), (9.1, "3'"), (9.5, "6'"), (14.3, "5'"), (17.8, "1''"), (18.2, "6'"), (22.1, "3'"):
        tape.add(chime(pitch(note, 392), 0), at, .07, .4)
    return tape.save('Curtain', -21, 50)


def menu():
    return piece(
        'Menu', 293.66, 62, '6165615661616156', WIDE,
        (0, "6,:2 1 2 | 3:3 5:.5 3:.5 | 5 3 2 1 | 2:4", silk(.6, 3.6), .62, -.1),
        (16, "3:2 5 6 | 5:1.5 3:.5 2:2 | 1 2 3:.5 2:.5 1 | 6,:4", silk(.6, 3.6), .62, -.1),
        (32, "6:3 1' | 5 6 3:2 | 2 3 5 6 | 3:4", flute, .28, .2),
        (48, "6:2 1' 2' | 1' 6 5:2 | 3 5:.5 3:.5 2 1 | 6,:3 -", flute, .26, .2),
        (32, "-:3 3:.5 5:.5 | -:2 1':.5 6:.5 5 | -:4 | -:1 6:.5 5:.5 3:2", silk(.5), .3, -.3),
        (48, "-:3 6:.5 5:.5 | -:2 3:.5 5:.5 6 | -:4 | -:1 3:.5 5:.5 6:2", silk(.5), .3, -.3),
        (12, "3':4 | -:4 | 6' | -:27 | 5':4 | -:8 | 6':4", chime, .03, .5), room=50)
