"""The odd one out: shepherd's purse among its doubles, blossoms, fish and lanterns. A cell is 150 wide. What the game
tints is white here; only its small parts have colours of their own."""
import math
from paper import *
from spring_things import weave

CELL = (-75, -75, 75, 75)
LEAF, STALK, EARTH = '#7db055', '#6fa14e', '#a8724c'
WHITE, SHADE = '#ffffff', '#d9d6dc'


# ---- herbs ----------------------------------------------------------------------------------------------------------

def rosette(p, tone=LEAF, width=17):
    """Toothed leaves close to the ground."""
    for a, long in ((-172, 46), (-8, 46), (-150, 42), (-30, 42), (-122, 30), (-58, 30)):
        p.paper(leaf(0, 50, long, width, a), tone if long > 40 else light(tone, .16), 2.5, 1.6)
        for t, side in ((.42, -1), (.42, 1), (.66, -1), (.66, 1)):
            x, y = long * t * math.cos(math.radians(a)), 50 + long * t * math.sin(math.radians(a))
            p.flat(leaf(x, y, 9, 6, a + side * 58, 0), dark(tone, .1))
    return p


def stalk(p, pod, flowers='#fffaf0'):
    """With pods on both sides, and a tuft of tiny flowers."""
    p.line([(0, 48), (2, 6), (0, -44)], STALK, 4.5)
    for i, (side, y) in enumerate(((-1, 26), (1, 15), (-1, 2), (1, -9), (-1, -21))):
        long = 27 - i * 2.4
        p.line([(1, y + 9), (side * long * .6, y), (side * long, y - 5)], STALK, 2.6)
        pod(p, side * (long + 4), y - 9, 1 - i * .07)
    for x, y in ((0, -52), (-12, -46), (12, -47), (-6, -58), (7, -59)): p.paper(disc(x, y, 6.2), flowers, 1.5, 1)
    return p.flat(disc(0, -50, 2.6), '#f2c35a')


def purse(p, x, y, size):
    heart = cut('0,13! -12,-4 -10,-11 -4,-12 0,-7! 4,-12 10,-11 12,-4')
    p.paper(heart.scale(size).move(x, y), '#a9d15f', 2, 1.4).line([(x, y - 4 * size), (x, y + 8 * size)], '#6fa14e', 1.6)


def penny(p, x, y, size):
    p.paper(disc(x, y, 11.5 * size), '#a9d15f', 2, 1.4).flat(disc(x, y, 4 * size), '#7db055')


def slender(p, x, y, size):
    p.paper(leaf(x, y + 10 * size, 30 * size, 7, -90 + x * .7, .06), '#a9d15f', 1.6, 1.2)


def herbs():
    """The purse, and its doubles: pods of another shape, flowers of another colour."""
    for name, pod, flowers in (('purse', purse, '#fffaf0'), ('penny', penny, '#fffaf0'), ('bittercress', slender, '#fffaf0'),
                               ('mustard', slender, '#f7cf4a'), ('speedwell', purse, '#8fa5e0')):
        stalk(rosette(Picture()), pod, flowers).save(f'spot_it/{name}', view=CELL)
    p = rosette(Picture(), '#8bbd52', 20).line([(0, 48), (-3, 10), (2, -24)], '#a9c66c', 5)
    for r, n, tone in ((34, 13, '#f4b63a'), (24, 10, '#f9cc4c'), (13, 7, '#fbdf7a')):
        for i in range(n): p.paper(leaf(2, -30, r, 10, 360 / n * i + r, 0), tone, 1.2, .8)
    p.save('spot_it/dandelion', view=CELL)
    p = Picture().paper(puff(0, 0, 72, 71, 9, .03, 4), mix(EARTH, '#fff6e4', .36), 3, 2.2)  # white flowers want a ground
    p.flat(puff(0, 6, 60, 56, 8, .05, 7), mix(EARTH, '#fff6e4', .48))
    for x, y, r in ((-44, 34, 5), (40, -30, 4), (46, 30, 6), (-36, -34, 4)): p.paper(disc(x, y, r, r * .7), '#d6cfbb', 1.2, .8)
    p.save('spot_it/soil', view=CELL)


# ---- blossoms -------------------------------------------------------------------------------------------------------

def blossom(petals):
    p = Picture()
    for i in range(petals):
        a = 360 / petals * i - 90
        half = 34 if petals == 5 else 28
        one = cut([(4, 0, 1), (24, -half * .56), (44, -half * .62), (52, -8), (47, 0, 1), (52, 8), (44, half * .62), (24, half * .56)])
        p.paper(one.turn(a), WHITE, 3, 0, .07).line([(12 * math.cos(math.radians(a)), 12 * math.sin(math.radians(a))),
            (30 * math.cos(math.radians(a)), 30 * math.sin(math.radians(a)))], SHADE, 2.4)
    for i in range(petals * 2):
        a = math.radians(180 / petals * i - 90)
        p.line([(0, 0), (19 * math.cos(a), 19 * math.sin(a))], '#c77f4a', 1.8).flat(disc(20 * math.cos(a), 20 * math.sin(a), 3.2), '#d9952f')
    return p.paper(disc(0, 0, 8), '#b8694a', 1.5, 1)


def blossoms():
    for petals in (5, 6): blossom(petals).save(f'spot_it/blossom-{petals}', view=CELL)
    p = Picture()
    for a in (-150, -30, 90): p.paper(leaf(0, 0, 72, 46, a, .04), '#5f8f5a', 3, 1.8).line([(10 * math.cos(math.radians(a)), 10 * math.sin(math.radians(a))), (60 * math.cos(math.radians(a)), 60 * math.sin(math.radians(a)))], '#4c7a4c', 2.4)
    p.save('spot_it/leaves', view=CELL)


# ---- fish, seen from above; their heads point up --------------------------------------------------------------------

def fish(fan):
    p = Picture()
    if fan:
        for a in (62, 90, 118): p.paper(leaf(0, 30, 40, 20, a, 0), WHITE, 2.4, 0)
        for a in (62, 90, 118): p.line([(0, 36), (31 * math.cos(math.radians(a)), 30 + 31 * math.sin(math.radians(a)))], SHADE, 2)
    else:
        p.paper(cut('0,30! -10,46 -27,66! -4,58 0,52! 4,58 27,66! 10,46'), WHITE, 2.4, 0)
        for x in (-14, 14): p.line([(0, 38), (x, 57)], SHADE, 2)
    for side in (-1, 1):
        p.paper(leaf(side * 14, -18, 36, 17, 62 if side > 0 else 118, .1), WHITE, 2.4, 0)
        p.paper(leaf(side * 11, 14, 20, 10, 60 if side > 0 else 120, 0), WHITE, 2, 0)
    p.paper(cut('0,-64 -19,-48 -24,-18 -14,18 0,42! 14,18 24,-18 19,-48'), WHITE, 5, 0, .08)
    for y, xs in ((-22, (-8, 8)), (-9, (-14, 0, 14)), (4, (-8, 8)), (17, (0, ))):
        for x in xs: p.line([(x - 6, y - 2), (x, y + 4), (x + 6, y - 2)], SHADE, 2.4)
    for side in (-1, 1): p.flat(disc(side * 12, -46, 4), '#3a2c33').flat(disc(side * 12 + 1, -47.4, 1.3), WHITE)
    return p


def pond():
    """Lies beneath all fish, whatever their number."""
    p = Picture().paper(box(-200, -185, 400, 370, 34), '#8ccbd3', 3, 2.5).flat(box(-188, -173, 376, 346, 28), '#9fd6dc')
    p.save('spot_it/pond', view=(-206, -191, 206, 193), border=60)


def fishes():
    fish(False).save('spot_it/fish', view=CELL)
    fish(True).save('spot_it/fish-fan', view=CELL)
    pond()


# ---- lanterns -------------------------------------------------------------------------------------------------------

def lantern(tassels):
    p = Picture().line([(0, -72), (0, -50)], '#b98052', 3)
    for i in range(tassels):
        x = (i - (tassels - 1) / 2) * 13
        p.line([(x, 34), (x, 52)], '#c9953a', 3).paper(cut([(x - 5, 50, 1), (x + 5, 50, 1), (x + 6, 68, 1), (x - 6, 68, 1)]), '#e2b04a', 1.5, 1)
    p.paper(disc(0, -8, 50, 40), WHITE, 5, 0, .08)
    for rx in (36, 19): p.line([(rx * math.cos(a), -8 + 39 * math.sin(a)) for a in (math.tau / 24 * i for i in range(25))], SHADE, 2.4)
    for y in (-50, 28): p.paper(box(-21, y, 42, 9, 3), '#c9953a', 2, 1.4)
    return p


def lanterns():
    for tassels in (1, 3): lantern(tassels).save(f'spot_it/lantern-{tassels}', view=CELL)
    p = Picture().paper(box(-71, -71, 142, 142, 18), '#4b4f7d', 3, 2).flat(box(-64, -64, 128, 128, 13), '#565b8c')
    for x, y, r in ((-50, -36, 2.6), (44, -52, 2), (54, 30, 2.6), (-44, 50, 2)): p.flat(disc(x, y, r), '#f6e3a8', .8)
    p.save('spot_it/night', view=CELL)


# ---- around the board -----------------------------------------------------------------------------------------------

def signs():
    """The basket in which Granny Willow collects, an hour glass of sand for the time, a ring for what was found,
    and dots for what was overlooked."""
    p = weave(Picture(), 0, 0, 52, 62)
    p.save('spot_it/basket', foot=True)
    greens = Picture()
    for x, a in ((-30, -112), (-12, -96), (8, -84), (28, -66), (-20, -128), (18, -54)): greens.paper(leaf(x, -54, 40, 16, a), LEAF, 2.5, 1.6)
    for x, y in ((-34, -92), (-12, -98), (12, -97), (34, -86)): greens.paper(disc(x, y, 6), '#fffaf0', 1.5, 1)
    greens.paper(box(-56, -69, 112, 11, 5), light('#e3bd74', .25), 3, 1.8).save('spot_it/greens', foot=True)
    p = Picture()
    ring = [(62 * math.cos(a), 62 * math.sin(a)) for a in (math.tau / 36 * i for i in range(37))]
    p.line([(x, y + 3) for x, y in ring], SHADOW, 11, .14).line(ring, '#fffaf0', 13).line(ring, '#5f9e45', 8)
    p.save('spot_it/ring', view=CELL)
    Picture().flat(disc(0, 0, 73), '#fffaf0', .4).save('spot_it/plate', view=CELL)
    p = Picture()
    for a in (45, -45): p.paper(box(-58, -8, 116, 16, 7).turn(a), '#9d8a7c', 4, 2)
    p.save('spot_it/cross', view=CELL)
    p = Picture()
    for x, y in ring[:-1:3]: p.flat(disc(x, y, 8), '#fffaf0').flat(disc(x, y, 5.5), '#9d8a7c')
    p.save('spot_it/dots', view=CELL)
    p = Picture()
    for y in (-38, 30): p.paper(box(-30, y, 60, 10, 4), '#b98052', 2.5, 1.6)
    p.paper(cut('-23,-28! 23,-28! 20,-12 5,1! 20,14 23,30! -23,30! -20,14 -5,1! -20,-12'), '#e3f1f0', 2.5, 1.6)
    p.flat(cut('-14,-14! 14,-14! 3,0! -3,0!'), '#f0b84c').flat(cut('-19,28! 0,10 19,28!'), '#f0b84c').line([(0, 0), (0, 14)], '#f0b84c', 2.4)
    p.save('spot_it/time', view=(-38, -44, 38, 46))


def card():
    """Five round pods and a heart."""
    p = Picture()
    for i, name in enumerate(('penny', 'penny', 'purse', 'penny')):
        x, y = (i % 2) * 146 - 73, (i // 2) * 146 - 73
        p.add(drawn['spot_it/soil'], x, y).add(drawn[f'spot_it/{name}'], x, y)
    p.save('spot_it/card', view=(-150, -150, 150, 150))
    p = Picture().flat(box(-150, -150, 300, 300, 20), '#9fd6dc')
    tinted = {WHITE: '#c3b6ee', SHADE: '#a497d2'}
    for x, y, turn, odd in ((-74, -72, 0, 0), (74, -72, 0, 0), (-74, 74, 180, 0), (74, 74, 180, 1)):
        one = Picture()
        for shape, style, width, open in fish(False).parts:
            if not odd:
                for a, b in tinted.items(): style = style.replace(a, b)
            one.parts.append((shape.turn(turn), style, width, open))
        p.add(one, x, y)
    p.save('spot_it/card-time', view=(-150, -150, 150, 150))


def help():
    """Nine blossoms, and the hand on the one that isn't like the others."""
    p = Picture()
    for i in range(9):
        x, y = (i % 3 - 1) * 152, (i // 3 - 1) * 152
        p.add(drawn['spot_it/soil'], x, y).add(drawn['spot_it/' + ('dandelion' if i == 5 else 'penny')], x, y)
    p.save('spot_it/help', view=(-230, -230, 230, 230))


def make(): herbs(), blossoms(), fishes(), lanterns(), signs(), card(), help()
