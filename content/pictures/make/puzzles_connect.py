"""A ploughed field in a meadow, to be sown in one stroke. A place is 148 wide."""
from paper import *

EARTH, RIDGE, HOLLOW, GRASS, SEED = '#a8724c', '#bd8862', '#6b4330', '#a9c66c', '#fbe7b2'
PLACE = (-78, -78, 78, 78)


def place(): return Picture()


def earth():
    p = place().paper(box(-73, -73, 146, 146, 16), EARTH, 2, 2)
    for y in (-46, 0, 46):
        p.paper(cut([(-64, y + 9, 1), (-58, y - 10), (0, y - 13), (58, y - 10), (64, y + 9, 1), (0, y + 13)]), RIDGE, 2, 1.5)
    p.save('connect/earth', view=PLACE)


def bed():
    """A hollow that waits for seeds."""
    p = place().paper(disc(0, 2, 37, 31), mix(RIDGE, '#fff6e4', .28), 3, 2)
    p.flat(disc(0, 2, 27, 21), HOLLOW).flat(disc(1.5, 5, 24, 17), mix(HOLLOW, EARTH, .35)).save('connect/bed', view=PLACE)


def seeds():
    p = place().flat(disc(0, 2, 41, 35), '#ffd766', .9).flat(disc(0, 2, 37, 31), mix(RIDGE, '#fff6e4', .5))
    p.flat(disc(0, 2, 29, 23), HOLLOW)
    for x, y, a in ((-18, -3, 24), (0, -9, -12), (-6, 11, -38)): p.paper(leaf(x, y, 21, 13, a, 0), SEED, 2, 1)
    p.save('connect/seeds', view=PLACE)


def sprout():
    """It grows from its foot."""
    p = Picture().paper(disc(0, 4, 43, 35), mix(EARTH, HOLLOW, .3), 3, 2).flat(disc(-7, -4, 26, 16), EARTH)
    p.line([(0, 0), (-3, -28), (0, -54)], '#6fa146', 7)
    for length, width, angle, tone in ((54, 24, -152, '#79ad4c'), (54, 24, -28, '#8cbf5a'), (42, 19, -112, '#b0d865'), (44, 19, -66, '#a0cf5c')):
        p.paper(leaf(0, -34 if length > 50 else -50, length, width, angle), tone, 3, 1.4)
    p.save('connect/sprout', view=(-60, -104, 60, 40))


def furrow():
    """From one place to the next, with seeds in it."""
    p = Picture().paper(cut('-56,-13! 0,-16 56,-13! 60,0 56,13! 0,16 -56,13! -60,0'), mix(RIDGE, '#fff6e4', .45), 4, 2)
    p.flat(cut('-56,-8! 0,-10 56,-8! 56,8! 0,10 -56,8!'), HOLLOW)
    for x, y, a in ((-44, -2, 10), (-16, 3, -14), (12, -2, 16), (36, 2, -8)): p.paper(leaf(x - 7, y, 16, 9, a, 0), SEED, 1.5, .8)
    p.save('connect/furrow')


def land():
    p = place().flat(PLACE_BOX, GRASS)
    for x, y, a in ((-40, 30, -104), (-34, 30, -74), (26, -14, -100), (33, -14, -66), (20, 48, -96), (-22, -38, -80)):
        p.flat(leaf(x, y, 17, 5, a), '#98b95c')
    p.save('connect/land', view=PLACE)


def stone():
    p = place().paper(puff(-6, 8, 50, 38, 6, .05, 3), '#b9b3a6', 6, 2.5).paper(puff(-14, -4, 30, 19, 5, .05, 5), '#d6d0c1', 2, 2)
    p.paper(puff(38, 30, 22, 17, 5, .05, 9), '#a39d92', 4, 2).save('connect/stone', view=PLACE)


def meadow():
    p = Picture().paper(box(-150, -150, 300, 300, 40), GRASS, 8, 3)
    p.save('connect/meadow', view=(-164, -162, 164, 166), border=60)


def sack():
    """Lies where the sowing began."""
    p = Picture().paper(cut('-24,-22! -34,10 -28,36 0,42 28,36 34,10 24,-22! 0,-16'), '#d9b27c', 6, 2)
    p.paper(disc(0, -22, 25, 9), '#b88c58', 1, 1).flat(disc(0, -21, 20, 6), HOLLOW)
    for x, a in ((-14, 20), (-2, -16), (8, 12)): p.flat(leaf(x - 4, -23, 15, 9, a, 0), SEED)
    p.line([(-28, 8), (0, 14), (28, 8)], '#b8432e', 5).save('connect/sack')


def field(p, x, y, beds, scale=1):
    """A small field with its stroke, as the help and the card show it."""
    for c, r in beds:
        p.add(drawn['connect/earth'], x + c * 150 * scale, y + r * 150 * scale, scale)
    return p


def card():
    p = Picture()
    beds = ((-.5, .5), (.5, .5), (.5, -.5))
    field(p, 0, 0, beds + ((-.5, -.5), ))
    p.add(drawn['connect/stone'], -75, -75)
    for c, r in beds: p.add(drawn['connect/seeds'], c * 150, r * 150)
    p.add(drawn['connect/furrow'], 0, 75).add(Picture_turned(drawn['connect/furrow'], 90), 75, 0)
    for c, r in beds[:2]: p.add(drawn['connect/sprout'], c * 150, r * 150 + 10)
    p.save('connect/card')


def Picture_turned(picture, degrees):
    turned = Picture()
    turned.parts = [(shape.turn(degrees), *rest) for shape, *rest in picture.parts]
    return turned


def help():
    """Three beds, and how all of them grow. The stroke between lies on top, as it is drawn."""
    p = Picture()
    for side in (-1, 1):
        for c in (-1, 0, 1):
            p.add(drawn['connect/earth'], side * 260 + c * 136, 0, .9)
            if side < 0: p.add(drawn['connect/bed'], side * 260 + c * 136, 0, .9)
        for c in (-1, 0, 1) if side > 0 else (): p.add(drawn['connect/sprout'], side * 260 + c * 136, 8, .95)
    p.save('connect/help')


PLACE_BOX = box(-78, -78, 156, 156)


def make(): earth(), bed(), seeds(), sprout(), furrow(), land(), stone(), meadow(), sack(), card(), help()
