"""What answers the player's hand."""
from tones import *

G = 392.0  # step 1 of every touch, so that they fit the music
WOOD = (310, 1, .16), (705, .5, .09), (1240, .25, .05)
TOUCH, REWARD = -25, -21


def tune(tape, text, beat, make, level=1.0, side=0.0):
    for note, at, length in melody(text): tape.add(make(pitch(note, G), length * beat), at * beat, level, side)
    return tape


def plucks(soft=.5, ring=1.4):
    return lambda hz, _: string(hz, ring, soft, ring)


def glints(hz, _): return bell(hz * 2, 1.3)


def item_get():
    return tune(tune(Tape(2), "5:.6 1'", .12, plucks()), "-:.6 1':", .12, glints, .16).save('ItemGet', REWARD, 25, 1)


def item_use():
    tape = Tape(2).add(knock(WOOD), 0, .5)
    return tune(tape, "3:1 5", .1, plucks(.7)).save('ItemUse', REWARD, 25, 1)


def refuse():
    return tune(Tape(1), '3,:1.1 2,', .13, lambda hz, _: string(hz, .28, .9, .3, nail=.02)).save('Refuse', -24, 12, 1)


def button():
    return Tape(.3).add(knock(((520, 1, .07), (1180, .45, .045), (2300, .12, .02)))).save('Button', -27, 8, 1)


def btn_sound():
    """A fingertip on a small wooden box."""
    return Tape(.3).add(knock(((470, 1, .06), (1090, .6, .04), (2150, .35, .025)))).save('btnSound', TOUCH - 1, 6, 1)


def disabled():
    """A closed box: two dull knocks, the second lower."""
    lid = knock(((210, 1, .11), (430, .4, .06)))
    return Tape(.6).add(lid, 0, .9).add(knock(((170, 1, .13), (350, .35, .07))), .13, .7).save('disabled', TOUCH, 10, 1)


def common_ok():
    return tune(Tape(1.2).add(knock(WOOD), 0, .25), "5:.8 1'", .09, plucks(.7, .9)).save('commonOK', TOUCH + 1, 18, 1)


def tick(name, note):
    """A nail brushes a short string. It comes with every step through a list, so it stays small."""
    ring = string(pitch(note, G), .22, .8, .35)
    return Tape(.4).add(ring, 0, .7).add(knock(((1750, 1, .03), (2900, .4, .02))), 0, .35).save(name, -31, 6, 1)


def select_low(): return tick('SelectLow', '5')
def select_middle(): return tick('SelectMiddle', '6')
def select_high(): return tick('SelectHigh', "1'")


def bubble():
    return Tape(.5).add(drop(330, 2.1, .16)).add(drop(620, 1.7, .1), .07, .35).save('Bubble', TOUCH, 14, 1)


def page():
    """The sheet gives way at once, bends and lies down."""
    air = shape(noise(.5, 2600, .7), lambda t: min(1, t / .006) * (1 - t / .5) ** 1.3 * (.7 + .3 * math.sin(60 * t)))
    tape = Tape(.8).add(air, 0, .6).add(fade(noise(.12, 900, .8), .01, .1), .4, .5)
    for _ in range(26): tape.add(fade(noise(.008, 4200, 1), .001, .006), random.triangular(0, .46, .06), random.uniform(.1, .5))
    return tape.save('Page', TOUCH, 8, 1)


def card(name, note):
    """A stiff paper card is turned over and lies down again, half a second later."""
    air = shape(noise(.4, 1900, .7), lambda t: math.sin(math.pi * min(1, t / .4)) ** 3)
    lid = knock(((620, 1, .04), (1340, .4, .025)))
    tape = Tape(1.2).add(lid, 0, .35).add(air, .03, .45).add(lid, .46, .9)
    return tape.add(string(pitch(note, G), .6, .7, .6), .47, .4).save(name, TOUCH - 1, 12, 1)


def card_low(): return card('CardLow', '3')
def card_middle(): return card('CardMiddle', '5')
def card_high(): return card('CardHigh', '6')


def door():
    """The hinge sticks and slips ever faster, then the leaf meets its post."""
    tape, at = Tape(1.6), .02
    grain = knock(((480, 1, .05), (890, .7, .04), (1630, .35, .025)))
    while at < .62:
        tape.add(grain, at, random.uniform(.3, .5) * math.sin(math.pi * at / .64))
        at += 1 / (46 + 50 * math.sin(2.6 * at) + random.uniform(-3, 3))
    thud = knock(((98, 1.2, .3), (187, .8, .2), (420, .3, .1)), .4)
    return tape.add(thud, .72).add(knock(WOOD), .76, .25).save('Door', -24, 22, 1)


def creak(tape, at, seconds, slow, fast, level=.45):
    """An old hinge sticks and slips, `slow` to `fast` times a second."""
    grain, t = knock(((480, 1, .05), (890, .7, .04), (1630, .35, .025))), 0
    while t < seconds:
        part = t / seconds
        tape.add(grain, at + t, random.uniform(.7, 1.1) * level * math.sin(math.pi * (.08 + part * .9)))
        t += 1 / (slow + (fast - slow) * part + random.uniform(-3, 3))
    return tape


def open_door():
    """The latch lifts, and the leaf swings free."""
    tape = Tape(1.3).add(knock(((1320, 1, .04), (2240, .5, .03))), 0, .4).add(knock(WOOD), .05, .3)
    return creak(tape, .1, .62, 44, 104).save('OpenDoor', -25, 20, 1)


def close_door():
    """It swings back, meets its post, and the latch falls."""
    thud = knock(((104, 1.2, .3), (196, .8, .2), (430, .3, .1)), .4)
    tape = creak(Tape(1.3), 0, .34, 92, 50, .35).add(thud, .38).add(knock(WOOD), .4, .3)
    return tape.add(knock(((1180, 1, .04), (1990, .5, .03))), .47, .25).save('CloseDoor', -24, 20, 1)


def jz_wrong():
    """A big cat sniffs, and says no: twice from deep in the throat, the second time lower."""
    tape = Tape(1.4).add(fade(noise(.1, 1900, .8), .02, .08), 0, .3)
    for at, hz, seconds in (.16, 104, .3), (.56, 82, .46):
        growl = shape(string(hz, seconds + .2, .9, .8), lambda t, s=seconds: math.sin(math.pi * min(1, t / s)) *
                      (.6 + .4 * math.sin(2 * math.pi * 27 * t)))
        tape.add(growl, at, 1).add(fade(noise(seconds, 420, .9), .05, seconds * .6), at, .35)
    return tape.save('JZ@Wrong', -23, 16, 1)

def tap_water():
    tape = Tape(1).add(fade(noise(.16, 1500, .6), .004, .14), 0, .22)
    for at, hz, level in (.01, 420, 1), (.09, 760, .45), (.15, 980, .3), (.24, 640, .2): tape.add(drop(hz), at, level)
    return tape.save('TapWater', TOUCH, 18, 1)


def rustle(tape, at, seconds, hz, leaves):
    """Many leaves brush past, most of them early."""
    for _ in range(leaves):
        size, when = random.uniform(.03, .07), random.triangular(0, 1, .15)
        leaf = fade(noise(size, hz * random.uniform(.7, 1.4), 1.2), size * .4, size * .6)
        tape.add(leaf, at + when * seconds, random.uniform(.1, .5) * (1.1 - when))
    return tape


def tap_tree():
    tape = Tape(1.2).add(knock(((165, 1, .16), (350, .6, .1), (610, .3, .06))), 0, 1.1)
    return rustle(tape, .08, .6, 3300, 60).save('TapTree', TOUCH, 12, 1)


def stone(name, size, again):
    """A pebble on a rock: size 1 or more, and when it falls back."""
    rock = knock([(hz / size, level, ring) for hz, level, ring in ((1420, .8, .06), (2310, 1, .05), (3870, .5, .03), (640, .5, .04))])
    return Tape(.5).add(rock).add(rock, again, .35).save(name, TOUCH - 2, 14, 1)


def tap_stone(): return stone('TapStone', 1, .085)
def tap_stone2(): return stone('TapStone2', 1.17, .11)
def tap_stone3(): return stone('TapStone3', .9, .064)


def wood(name, size, again):
    """Knuckles on a board."""
    board = knock([(hz / size, level, ring) for hz, level, ring in ((235, 1, .1), (540, .6, .06), (1010, .25, .03))])
    return Tape(.5).add(board).add(board, again, .3).save(name, TOUCH - 2, 12, 1)


def tap_wood(): return wood('TapWood', 1, .09)
def tap_wood2(): return wood('TapWood2', 1.15, .12)
def tap_wood3(): return wood('TapWood3', .88, .075)


def greeting(name, text):
    """Somebody answers on a clay whistle that hangs from his neck."""
    return tune(Tape(.7), text, .1, lambda hz, length: flute(hz, length, .5)).save(name, TOUCH - 1, 14, 1)


def greeting_low(): return greeting('GreetingLow', '3:.7 5:1.2')
def greeting_middle(): return greeting('GreetingMiddle', '5:.7 6:1.2')
def greeting_high(): return greeting('GreetingHigh', "1':.7 6:1.2")


def tap_wall():
    """A palm on a wall of clay and straw, from which a few crumbs fall."""
    tape = Tape(.7).add(knock(((112, 1.2, .12), (236, .5, .06)))).add(fade(noise(.06, 520, .8), .003, .05), 0, .5)
    return rustle(tape, .08, .25, 2600, 9).save('TapWall', TOUCH - 1, 12, 1)


def tap_clay():
    """A fingernail on a big jar; what is inside it hums."""
    jar = knock(((392, .7, .26), (905, 1, .12), (1720, .5, .06), (2640, .2, .03)), .4)
    return Tape(.8).add(jar).add(knock(((146, 1, .2),)), .005, .5).save('TapClay', TOUCH - 2, 16, 1)


def tap_cloth():
    """Washing gives way and swings back."""
    tape = Tape(.8)
    for at, level in (0, 1), (.2, .5): tape.add(fade(noise(.16, 560, .7), .03, .12), at, level)
    return rustle(tape, .02, .3, 1500, 30).save('TapCloth', TOUCH - 1, 8, 1)


def tap_grass(): return rustle(Tape(.8), 0, .32, 2500, 45).save('TapGrass', TOUCH, 6, 1)
def tap_grass2(): return rustle(Tape(.8), 0, .24, 2100, 34).save('TapGrass2', TOUCH, 6, 1)
def tap_grass3(): return rustle(rustle(Tape(.8), 0, .18, 2900, 26), .13, .24, 2300, 22).save('TapGrass3', TOUCH, 6, 1)


def leaf_lifted():
    """A dry leaf between two fingers."""
    return rustle(Tape(.4), 0, .14, 3600, 24).save('LeafLifted', TOUCH - 1, 8, 1)


def leaf_laid():
    """It is pressed onto paper."""
    tape = Tape(.5).add(fade(noise(.1, 1100, .8), .004, .09), 0, .5)
    return rustle(tape, .01, .12, 3000, 16).save('LeafLaid', TOUCH, 8, 1)


def sow():
    """A few seeds fall into loose earth."""
    tape = Tape(.5).add(fade(noise(.06, 700, .7), .004, .05), 0, .5)
    for i in range(6):
        tape.add(knock(((random.uniform(900, 1500), 1, .02), (random.uniform(320, 420), .8, .04))), .02 + i * .028, .75 - i * .09)
    return tape.save('Sow', TOUCH - 2, 8, 1)


def raked():
    """Three strokes of an iron rake through hard earth."""
    tape = Tape(1.6)
    for at in 0, .45, .9:
        tape.add(fade(noise(.3, 1100, .9), .08, .16), at, .5).add(fade(noise(.26, 420, 1), .05, .12), at + .02, .6)
        for _ in range(12): tape.add(knock(((random.uniform(700, 1300), 1, .015),)), at + random.uniform(.03, .26), random.uniform(.1, .35))
    return tape.save('Raked', TOUCH - 1, 8, 1)


def clay_pot():
    """A small clay pot is put down on the ground."""
    clay = knock(((540, 1, .09), (1130, .6, .07), (1870, .35, .04), (240, .5, .06)))
    return Tape(.6).add(clay).add(clay, .06, .3).save('ClayPot', TOUCH - 1, 14, 1)


def tent_open():
    """Heavy cloth is thrown back."""
    return rustle(Tape(.9), 0, .4, 1150, 55).add(knock(WOOD), .3, .2).save('tentOpen', TOUCH, 10, 1)


def tent_close():
    return rustle(Tape(.7), 0, .25, 850, 45).save('tentClose', TOUCH - 1, 8, 1)


def hidden_found():
    tape = tune(Tape(3), "1 3 5 6 1':2", .085, plucks(.4, 2))
    return tune(tape, "-:4 1' 3' 5'", .085, glints, .13).save('HiddenFound', REWARD, 35, 1)


def step_done():
    return tune(Tape(2), "5 6 1'", .13, plucks(.6, 1.6)).save('StepDone', REWARD, 28, 1)


def waken(name, text):
    """A bonus arrives. Each one begins higher than the last."""
    return tune(tune(Tape(1.4), text, .08, plucks(.5, .9)), text, .08, glints, .12).save(name, TOUCH + 2, 20, 1)


def waken01(): return waken('waken01', '5 1\'')
def waken02(): return waken('waken02', '6 2\'')
def waken03(): return waken('waken03', "1' 3'")


def lose_lite():
    """A little sand runs out."""
    tape = Tape(1).add(fade(noise(.34, 3400, 1), .03, .2), 0, .22)
    return tune(tape, '3 1', .12, lambda hz, _: string(hz, .4, .9, .4, nail=.02)).save('loseLite', TOUCH, 12, 1)


def mission_done():
    """A question of the strings; flute and bells answer."""
    tape = tune(Tape(5), "5:.5 6:.5 1' 6:.5 1':.5 2'", .21, plucks(.5, 2.2))
    tape = tune(tape, "-:4 3':.5 2':.5 1':4", .21, lambda hz, length: flute(hz, length), .3, .2)
    tape = tune(tape, "-:5 1,:.1 5,:.1 1:.1 3:.1 5", .21, plucks(.5, 2.4), .7)
    return tune(tape, "-:5.4 5' 1''", .21, glints, .07).save('MissionDone', REWARD, 38, 1)


def bronze_bell():
    """As it hangs on a village stage."""
    hum = (.5, .4, 1), (1, 1, .8), (1.19, .45, .6), (2, .6, .45), (2.74, .35, .25), (5.4, .14, .1)
    return Tape(3.2).add(bell(G, 3, hum)).add(knock(WOOD), 0, .25).save('BronzeBell', REWARD, 28, 1)


def seal():
    """A stone is pressed on a sheet that lies on a table."""
    stone = knock(((96, 1, .16), (205, .6, .1), (430, .25, .05)), .4)
    return Tape(.7).add(noise(.05, 2600, .8), 0, .12).add(stone, .015).save('Seal', TOUCH, 14, 1)


def drum(name, note):
    """A skin over a barrel of wood: struck, it is tight for a moment, then sinks to its note."""
    hz, tape = pitch(note, G / 2), Tape(1.4)
    for times, level, share in (1, 1, 1), (1.59, .5, .5), (2.14, .3, .35), (2.65, .16, .25), (3.5, .1, .16):
        phase, tone = 0.0, []
        for i in range(int(1.1 * RATE)):
            t = i / RATE
            phase += math.tau * hz * times * (1 + .16 * math.exp(-t / .03)) / RATE
            tone.append(level * math.sin(phase) * math.exp(-t / (.24 * share)))
        tape.add(fade(tone, .001, .2))
    return tape.add(fade(noise(.03, 1400, .8), .001, .025), 0, .5).add(knock(WOOD), 0, .16).save(name, TOUCH + 2, 16, 1)


def drum_deep(): return drum('DrumDeep', '5,')
def drum_low(): return drum('DrumLow', '1')
def drum_middle(): return drum('DrumMiddle', '3')
def drum_high(): return drum('DrumHigh', '6')


def lute():
    """Every key of the lute, each row an octave apart, in the key of the village's song."""
    def key(name, note):
        ring = string(pitch(note, G), 2.2, .45, 2.2)
        return Tape(2.4).add(ring).save(name, TOUCH + 3, 16, 1)
    rows = ('_T', "'"), ('', ''), ('_B', ',')
    steps = enumerate(('Do', 'Re', 'Mi', 'Fa', 'So', 'La', 'Si'), 1)
    return '\n'.join(key(f'Lute_{name}{row}', f'{step}{octave}') for step, name in steps for row, octave in rows)


def crate():
    """A wooden tray is pushed over stone and stands."""
    tape = Tape(.6).add(fade(noise(.12, 700, 1.2), .02, .05), 0, .5)
    return tape.add(knock(((240, 1, .09), (520, .5, .06), (980, .25, .03))), .1, .9).save('Crate', TOUCH - 1, 10, 1)


def sugar_cut():
    """Hard sugar cracks along the knife."""
    tape = Tape(.5).add(knock(((1480, 1, .03), (2650, .6, .02), (4100, .3, .012))), 0, .8)
    for _ in range(9): tape.add(fade(noise(.01, 5200, 1), .001, .007), random.triangular(0, .14, .02), random.uniform(.2, .6))
    return tape.save('SugarCut', TOUCH - 1, 8, 1)


def plate():
    """Something small is laid on porcelain."""
    return Tape(1).add(knock(((1320, 1, .22), (2790, .5, .14), (4630, .2, .07))), 0, .5).save('Plate', TOUCH, 14, 1)
