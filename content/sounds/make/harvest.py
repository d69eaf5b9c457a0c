"""What is heard in fields and gardens: sickle and flails, rustling weeds, marmots, tea that is packed, plants that grow."""
from tones import *
from touches import G, TOUCH, WOOD


def rustle(seconds, hz, level=lambda part: math.sin(math.pi * part) ** 2):
    return shape(noise(seconds, hz, .7), lambda t: level(min(1, t / seconds)))


def sickle():
    """Blade through stalks: it rises, and the bunch falls over."""
    tape = Tape(.7).add(rustle(.22, 3600), 0, .8).add(rustle(.3, 1500), .16, .7)
    return tape.add(knock(((1900, 1, .12), (3100, .5, .08))), .02, .12).save('Sickle', TOUCH - 1, 10, 1)


def sheaf():
    return Tape(.6).add(rustle(.3, 1800), 0, .7).add(knock(((150, 1, .12), (290, .5, .08))), .2, .7).save('Sheaf', TOUCH, 12, 1)


def tea_lifted():
    """A pressed brick in crisp paper."""
    tape = Tape(.5).add(rustle(.16, 4200), 0, .55).add(rustle(.1, 3000), .09, .4)
    return tape.add(knock(((430, 1, .05), (900, .4, .03))), .02, .5).save('TeaLifted', TOUCH - 1, 10, 1)


def tea_packed():
    """It slips into a tin, which hums a little."""
    tape = Tape(.7).add(rustle(.08, 2600), 0, .35).add(knock(((230, 1, .1), (470, .6, .07), (1180, .15, .12))), .05, .9)
    return tape.add(bell(880, .5, ((1, 1, 1), (2.3, .3, .5))), .05, .06).save('TeaPacked', TOUCH, 12, 1)


def tin_closed():
    """The lid slides down along its edge and meets the rim."""
    air = rustle(.2, 1300, lambda part: part ** 2)
    thump = knock(((140, 1.1, .2), (310, .8, .13), (720, .4, .09), (1530, .2, .14)), .4)
    return Tape(1.1).add(air, 0, .5).add(thump, .19).add(bell(620, .8, ((1, 1, 1), (2.1, .4, .5))), .19, .07).save('TinClosed', -23, 16, 1)


def grow(name, notes):
    """Leaves rustle and meet, with a note for each plant."""
    tape = Tape(1.8).add(rustle(.3, 2500), 0, .45)
    for i, note in enumerate(notes.split()): tape.add(string(pitch(note, G), 1, .6, 1), .06 + i * .085, .75)
    return tape.save(name, TOUCH + 2, 20, 1)


def three_grow(): return grow('ThreeGrow', '1 3 5')
def four_grow(): return grow('FourGrow', '1 3 5 6')
def five_grow(): return grow('FiveGrow', "1 3 5 6 1'")


def shears():
    """Three quick cuts."""
    tape, blade = Tape(.8), knock(((2600, .7, .05), (3900, .5, .04), (1300, .3, .04)))
    for at in (0, .15, .3): tape.add(rustle(.05, 5200), at, .5).add(blade, at + .045, .6).add(rustle(.12, 2300), at + .05, .25)
    return tape.save('Shears', TOUCH, 8, 1)


def flail(name, hz):
    """A wooden club on straw. The two threshers have different ones, a fifth apart."""
    club = knock(((hz, 1, .16), (hz * 2.3, .5, .09), (hz * 4.1, .2, .05)), .3)
    return Tape(.7).add(club).add(rustle(.2, 2600), .01, .45).save(name, -22, 12, 1)


def flail_low(): return flail('FlailLow', G * .5)
def flail_high(): return flail('FlailHigh', G * .75)


def weeds_swap():
    tape = Tape(1)
    for at, hz in ((0, 1700), (.16, 2300), (.34, 1900)): tape.add(rustle(.3, hz), at, .7)
    return tape.save('WeedsSwap', TOUCH - 2, 10, 1)


def snake():
    """A small hiss, and a wink."""
    tape = Tape(1).add(rustle(.42, 6200, lambda part: math.sin(math.pi * part ** .5) ** 2), 0, .5)
    return tape.add(drop(640, 1.9, .1), .3, .5).add(drop(860, 1.7, .1), .42, .4).save('Snake', TOUCH, 12, 1)


def marmot():
    """Two short whistles."""
    tape = Tape(.6)
    for at, hz in ((0, 1480), (.13, 1760)): tape.add(drop(hz, 1.25, .1), at, .7)
    return tape.save('Marmot', TOUCH - 3, 10, 1)


def marmot_hit():
    """A soft knock on the head, and a surprised squeak."""
    tape = Tape(.7).add(knock(WOOD), 0, .8).add(drop(1900, .55, .16), .05, .5)
    return tape.add(string(pitch("1'", G), .6, .7, .6), .04, .4).save('MarmotHit', TOUCH + 1, 14, 1)


def gong():
    return Tape(2.6).add(bell(196, 2.4, ((1, 1, 1), (1.52, .6, .7), (2.4, .4, .5), (3.7, .2, .3)))).save('Gong', -23, 20, 1)


def bean(name, note):
    """A dry bean is picked from the tray: each in a row sounds higher."""
    tick = knock(((1150, 1, .035), (2150, .4, .02)))
    return Tape(.7).add(tick, 0, .5).add(string(pitch(note, G), .5, .75, .5), .005, .6).save(name, TOUCH, 10, 1)


def bean1(): return bean('Bean1', '1')
def bean2(): return bean('Bean2', '2')
def bean3(): return bean('Bean3', '3')
def bean4(): return bean('Bean4', '5')
def bean5(): return bean('Bean5', '6')
def bean6(): return bean('Bean6', "1'")
def bean7(): return bean('Bean7', "2'")


def porridge():
    """Something small drops into what simmers."""
    return Tape(.6).add(drop(240, 1.7, .14), 0, .9).add(drop(410, 1.5, .08), .06, .3).save('Porridge', TOUCH - 2, 12, 1)


def wings(seconds, hz, rise=1.0, shake=23):
    """A fat beetle in the air."""
    phase, tone = 0.0, []
    for i in range(int(seconds * RATE)):
        t = i / RATE
        phase += math.tau * hz * rise ** (t / seconds) * (1 + .05 * math.sin(shake * t)) / RATE
        tone.append(sum(math.sin(n * phase) / n for n in (1, 2, 3, 4, 5)) * (.7 + .3 * math.sin(shake * .7 * t)))
    return fade(tone, .05, seconds * .5)


def insects_startled():
    return Tape(.9).add(wings(.5, 190, 1.2), 0, .5, -.3).add(wings(.45, 240, .9, 31), .08, .35, .4).add(rustle(.2, 3000), 0, .25).save('InsectsStartled', TOUCH - 4, 10)


def insects_flee():
    """They cough, and off they go."""
    tape = Tape(3)
    for at in (0, .16, .42): tape.add(drop(620 - at * 300, .7, .07), at, .6).add(rustle(.06, 1900), at, .35)
    tape.add(wings(1.8, 180, 1.5), .5, .5, -.5).add(wings(1.6, 235, 1.45, 31), .75, .4, .5)
    return tape.save('InsectsFlee', TOUCH - 1, 16)


def brush_burns():
    """Dry twigs catch fire with a soft rush, and go on crackling."""
    tape = Tape(6)
    tape.add(shape(noise(5.8, 260, .6), lambda t: min(1, t / .5) * max(0, 1 - t / 5.8) ** 1.2), 0, .9).add(rustle(1.1, 900), 0, .8)
    for _ in range(70):
        at = 5 * random.random() ** 1.4
        tape.add(fade(noise(.012, random.uniform(1500, 4200), 1), .0005, .01), at, random.uniform(.2, .9), random.uniform(-.5, .5))
    return tape.save('BrushBurns', TOUCH, 10)


def steamer_opens():
    """A wooden lid, and what has waited under it."""
    tape = Tape(1.8).add(knock(((310, 1, .07), (690, .5, .05))), 0, .7).add(knock(((240, 1, .08), (560, .4, .05))), .68, .6)
    return tape.add(shape(noise(1.5, 4800, .6), lambda t: min(1, t / .08) * math.exp(-t * 2.6)), .04, .4).save('SteamerOpens', TOUCH, 12, 1)


def egg_painted():
    """A brush dips and dabs."""
    return Tape(.6).add(drop(520, 1.8, .1), 0, .7).add(rustle(.12, 2800), .05, .35).add(string(pitch("3'", G), .5, .7, .5), .04, .4).save('EggPainted', TOUCH, 14, 1)


def bamboo_shoots_up():
    """As fast as people say: a whistle that climbs, and a stalk that quivers."""
    tape = Tape(1.3).add(shape(noise(.3, 1900, .3), lambda t: t * 3), 0, .3)
    for i in range(7): tape.add(knock(((330 * 1.17 ** i, 1, .05), (760 * 1.17 ** i, .4, .03))), i * .045, .7)
    return tape.add(string(587, .7, .5, .7), .33, .6).save('BambooShootsUp', TOUCH + 1, 14, 1)


def husk_falls():
    """Two dry leaves, one after the other."""
    return Tape(.9).add(rustle(.2, 1400), 0, .7).add(knock(((310, 1, .05), (700, .4, .04))), .24, .6).add(knock(((270, 1, .05), (610, .4, .04))), .4, .5).save('HuskFalls', TOUCH, 10, 1)


def log_rolls():
    """Over the grass, bump by bump."""
    tape = Tape(1.3)
    for at, level in (0, 1), (.2, .7), (.38, .6), (.55, .5), (.72, .3): tape.add(knock(((150, 1, .12), (340, .6, .08), (720, .3, .04))), at, level)
    return tape.save('LogRolls', TOUCH + 1, 12, 1)


def shears_peek():
    """A squeak as they open, a snap as they close."""
    blade = knock(((2600, .7, .05), (3900, .5, .04), (1300, .3, .04)))
    tape = Tape(.9)
    for at in 0, .34: tape.add([s * .5 for s in string(1250 + at * 400, .12, .9, .3)], at, .5).add(blade, at + .14, .8).add(rustle(.08, 3600), at + .12, .3)
    return tape.save('ShearsPeek', TOUCH, 8, 1)
