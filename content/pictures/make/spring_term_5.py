"""Pure Brightness: a stove with its steamer, beds in bud and who nibbles at them, ash, and eggs in the peach tree."""
import math, random
from paper import *
from spring_plants import blossom

CLAY, WOOD, BAMBOO, GREEN, INK = '#d8a27c', '#8a5a40', '#e3c07c', '#7db055', '#4a3034'


def stove():
    """It stands in the open: a white top for the steamer, and a mouth for the fire."""
    p = Picture().paper(cut('-80,4! -77,-50! 77,-50! 80,4!'), CLAY, 5, 2.4)
    dice = random.Random(4)
    for row, y in enumerate((-38, -25, -12)):
        p.line([(-76, y), (0, y + .5), (76, y)], dark(CLAY, .16), 2)
        for k in range(6):
            x = -64 + k * 26 + row % 2 * 12
            if x < 74: p.line([(x, y - 11), (x, y - 1)], dark(CLAY, .16), 2)
    for _ in range(7): p.flat(box(dice.choice((-75, -50, 42, 60)), dice.choice((-36, -23, -10)), 12, 8, 2), light(CLAY, .3), .6)
    p.paper(cut('-32,6! -32,-20 -20,-38 0,-43 20,-38 32,-20 32,6!'), dark(CLAY, .3), 2, 1.8)
    p.flat(cut('-23,6! -23,-17 -13,-30 0,-34 13,-30 23,-17 23,6!'), '#43282a')
    for x, y, a in ((-15, 1, -12), (12, 1, 10), (-2, -3, 3)): p.line([(x - 14, y + a * .2), (x + 14, y - a * .2)], WOOD, 6)
    p.paper(box(-88, -62, 176, 16, 5), '#f3ead9', 4, 2.2).flat(disc(0, -58, 52, 5), '#6b5a5c')
    p.paper(cut('44,-36! 58,-22! 44,-8! 30,-22!').scale(.86).move(14, -2), '#d9503f', 1.5, 1.2)
    p.line([(47, -21), (57, -21)], '#f7cf6a', 2.4).line([(52, -26), (52, -15)], '#f7cf6a', 2.4)
    p.save('spring/stove', foot=True)

    p = Picture().paper(cut('-52,0! -55,-24! 55,-24! 52,0!'), BAMBOO, 3, 2)
    for y in (-8, -17): p.line([(-53, y), (0, y + 1), (53, y)], dark(BAMBOO, .2), 3)
    p.paper(disc(0, -24, 55, 7), light(BAMBOO, .2), 1, 1.6).flat(disc(0, -24, 47, 5), dark(BAMBOO, .3)).save('spring/steamer', foot=True)
    p = Picture().paper(cut('-57,0! -54,-20 -36,-44 0,-56 36,-44 54,-20 57,0! 0,6'), BAMBOO, 4, 2.4)
    for k in range(-3, 4): p.line([(k * 4, -52), (k * 12, -28), (k * 16, 0)], dark(BAMBOO, .13), 2.4)
    for y, w in ((-38, 38), (-20, 51)): p.line([(-w, y + 2), (0, y + 6), (w, y + 2)], dark(BAMBOO, .16), 2.6)
    p.paper(cut('-57,2! -56,-7! 0,-2 56,-7! 57,2! 0,8'), dark(BAMBOO, .12), 1.5, 1.4)
    p.paper(disc(0, -57, 8, 6), WOOD, 2, 1.4).save('spring/steamer-lid', foot=True)


BUDS = dict(tulip='#ee7468', peony='#ef93a4', iris='#8f87cf', daisy='#fffaf0')


def buds():
    """The same beds a little earlier. Somebody has nibbled at the leaves."""
    for kind, tone in BUDS.items():
        p, dice = Picture(), random.Random(kind)
        for x, y in ((-36, -26), (20, -23), (74, -20), (-64, -10), (50, -7), (-10, -3), (-90, -18), (92, -8)):
            for side in (-1, 1):
                high, lean = dice.uniform(26, 40), side * dice.uniform(4, 9)
                top = x + side * 9 + lean, y - high
                p.line([(x + side * 5, y + 2), (x + side * 8, y - high * .5), top], '#6fa14e', 3.4)
                p.paper(leaf(x + side * 5, y, high * .8, 13, -90 + side * 46), GREEN if side > 0 else light(GREEN, .2), 1.6, 1.2)
                if dice.random() < .6: p.flat(disc(x + side * 5 + side * high * .42, y - high * .46, 4.2), '#8a6a45', .9)
                p.paper(cut([(0, 5, 1), (7, -4), (0, -17, 1), (-7, -4)]).turn(side * 10).move(*top), light(tone, .12), 1.6, 1.2)
                p.flat(cut([(0, 6, 1), (7.4, -2), (3, -7, 1), (0, -2), (-3, -7, 1), (-7.4, -2)]).turn(side * 10).move(*top), '#7fae55')
        p.save(f'spring/garden-{kind}', foot=True)


def insects():
    p = Picture()
    for i, (x, y) in enumerate(((-30, 3), (-19, -4), (-8, -6), (3, -4), (14, 0))):
        for dx in (-3, 3): p.line([(x + dx, y + 6), (x + dx * 1.2, y + 13)], dark('#a5c84a', .4), 2)
        p.paper(disc(x, y, 10), ('#b5d455', '#a0c245')[i % 2], 1.6, 1.2)
    p.paper(disc(27, -3, 13), '#c4dd68', 2, 1.6).line([(24, -14), (20, -24)], INK, 2).line([(31, -14), (35, -24)], INK, 2)
    for x in (24, 33): p.flat(disc(x, -5, 2.6, 3.4), INK)
    p.flat(disc(29, 3, 5, 3), '#8f4a3c').flat(disc(20, 1, 3, 2), '#f2a48c').flat(disc(37, 1, 2.6, 2), '#f2a48c')
    p.save('spring/greedy-caterpillar')
    for name in ('beetle', 'flies'):
        p = Picture()
        for side in (-1, 1):
            for y in (-6, 2, 10): p.line([(side * 10, y), (side * 20, y + 3), (side * 23, y + 8)], INK, 2)
            if name == 'flies': p.paper(leaf(side * 5, -3, 40, 20, -90 + side * 62, 0), '#f4f1e6', 1.5, 1).flat(leaf(side * 6, -4, 32, 11, -90 + side * 62, 0), '#dfe8ea')
        p.paper(disc(0, -17, 10, 9), INK, 1.5, 1)
        for side in (-1, 1):
            p.line([(side * 4, -24), (side * 10, -33)], INK, 2).flat(disc(side * 5, -19, 3.6, 4.2), '#ffffff').flat(disc(side * 4.6, -18.4, 1.8, 2.4), INK)
        spread = 24 if name == 'flies' else 0
        for side in (-1, 1):
            wing = cut([(0, -12, 1), (side * 15, -8), (side * 17, 8), (0, 21, 1)]).turn(-side * spread, 0, -12)
            p.paper(wing, '#e8913c', 1.8, 1.4)
            for x, y in ((8, -3), (8, 8)): p.flat(disc(side * x, y, 2.8).turn(-side * spread, 0, -12), INK)
        p.save(f'spring/greedy-{name}')


def ash():
    p, dice = Picture().paper(cut('-58,3 -40,-10 -8,-18 26,-15 56,2 30,9 -30,9'), '#8d8582', 3, 1.8), random.Random(8)
    p.flat(cut('-38,0 -20,-8 6,-13 30,-7 38,1 4,5'), '#b5aca6')
    for x, y, a in ((-26, -8, 24), (14, -12, -18), (30, -4, 12), (-6, -5, -6)):
        p.line([(x - 15, y + a * .4), (x + 15, y - a * .4)], '#4b3a39', 6).line([(x - 8, y + a * .2 - 1), (x + 6, y - a * .16 - 1)], '#7a6560', 2)
    for _ in range(5): p.flat(disc(dice.uniform(-30, 30), dice.uniform(-9, 0), 3, 2), '#f08a45', .9)
    p.save('spring/brush-ash')


def eggs():
    """They hang by their threads."""
    shell = cut([(0, 0), (15, 21), (12, 42), (0, 47), (-12, 42), (-15, 21)]).move(0, 26)

    def egg(name, tone, paint=None):
        p = Picture().line([(0, 0), (0, 27)], '#c8503f', 2.4).paper(shell, tone, 2.5, 1.8)
        if paint: paint(p)
        p.flat(disc(-6, 42, 3, 6), '#ffffff', .7).save(f'spring/egg-{name}', joint=(0, 0))

    def waves(colour, other):
        def paint(p):
            for y, tone in ((42, colour), (51, other), (60, colour)):
                w = {42: 12.5, 51: 14, 60: 11.5}[y]
                p.line([(-w, y), (-w * .5, y - 4), (0, y), (w * .5, y + 4), (w, y)], tone, 3)
        return paint

    def dots(colour):
        def paint(p):
            for x, y in ((0, 38), (-8, 50), (8, 49), (0, 60), (-1, 50)): p.flat(disc(x, y, 2.8), colour)
        return paint

    def flower(colour): return lambda p: blossom(p, 0, 51, 11, colour, '#f7c94f', -1.57)

    egg('white', '#fffaf0')
    for number, (tone, paint) in enumerate((('#e2627e', flower('#ffe3e8')), ('#f3b944', waves('#d9503f', '#fffaf0')), ('#7fa8de', dots('#fffaf0')),
                                            ('#a976bd', waves('#f7dcf0', '#f7cf6a')), ('#83b85c', flower('#fff6d8'))), 1): egg(number, tone, paint)


def wishes():
    p = Picture().add(drawn['merge_plant/wild'], -22, 62, .72).add(drawn['items/S_GardenShears'], 34, -8, .82).save('tips/sp_shear')
    Picture().add(drawn['merge_plant/wild'], 0, 44, .82).save('tips/bushes')
    p = Picture().line([(-4, 62), (0, 30), (-2, 0)], '#6fa14e', 9)
    for a in (-38, -142): p.paper(leaf(-2, 50, 58, 27, a), GREEN, 2, 1.6)
    p.paper(cut([(0, 18, 1), (27, -12), (0, -62, 1), (-27, -12)]).move(-2, 2), '#ee7468', 2.4, 1.8)
    p.add(drawn['spring/greedy-caterpillar'], -26, 30, 1.05).add(drawn['spring/greedy-beetle'], 24, -22, 1.15).save('tips/quchong')


def cloth():
    """Blue and white, spread on the meadow: what lies on it isn't taken for a flower."""
    p = Picture().paper(cut('-236,-104 -120,-110 0,-105 124,-110 236,-103! 268,102! 130,109 0,104 -130,110 -268,101!'), '#f7f1e3', 3, 2)
    for x in (-1, 1):
        for edge, width in ((.9, 9), (.84, 3.5)): p.line([(x * 236 * edge, -104), (x * 267 * edge, 103)], '#5f86b0', width)
    for row, y in enumerate((-80, -48, -16, 16, 48, 80)):
        for k in range(-3, 4): p.flat(disc((k + row % 2 * .5) * 52 * (1 + y * .0006), y, 5, 3), '#9db7d2')
    p.save('spring/dye-cloth')


def log(p, high, tone='#a5714c'):
    """Stood on its end, with a hole that somebody may live in."""
    p.paper(cut([(-23, 4, 1), (-21, -high, 1), (21, -high, 1), (24, 4, 1)]), tone, 4, 2.2)
    for x in (-13, 2, 14): p.line([(x, -high + 12), (x * 1.15 - 2, -high * .5), (x * 1.1, -4)], dark(tone, .2), 2.4)
    p.paper(disc(0, -high, 21, 8), '#ecc998', 1.5, 1.6).flat(disc(0, -high, 12, 4.4), '#d3a877')
    return p.paper(disc(0, -high * .55, 11, 13), dark(tone, .15), 0, 1.6).flat(disc(0, -high * .55, 8.5, 10.5), '#43282a')


def hiding():
    """A rabbit that the gardener has half clipped out of its bush, and logs, one of which wears a rag."""
    p = Picture()
    for x, y, rx, ry, tone, seed in ((46, -92, 46, 44, '#4f8a44', 3), (86, -50, 44, 50, '#5f9c4b', 5), (58, -30, 60, 36, '#6fac4b', 8)):
        for k in range(9):
            a = -170 + k * 21
            p.paper(leaf(x + rx * .7 * math.cos(math.radians(a)), y + ry * .7 * math.sin(math.radians(a)), 34 + k % 3 * 9, 14, a), light(tone, .1 + k % 2 * .12), 2, 1.3)
        p.paper(puff(x, y, rx, ry, 9, .17, seed), tone, 4, 2.2).flat(puff(x - 8, y - 10, rx * .6, ry * .55, 8, .14, seed + 9), light(tone, .14), .8)
    p.add(drawn['merge_plant/clipped'], -26, 0, 1)
    for x, y, r, tone in ((34, -44, 27, '#5f9c4b'), (52, -16, 30, '#6fac4b'), (26, -10, 18, '#5f9c4b')):
        for a in (-130, -95, -60, -20): p.paper(leaf(x, y, r + 17, 13, a), light(tone, .2), 2, 1.3)
        p.paper(puff(x, y, r, r * .86, 8, .16, r), tone, 3, 2)
    p.save('spring/half-rabbit', foot=True)

    log(Picture(), 92).save('spring/log-1', foot=True)
    log(Picture(), 74, '#94623f').save('spring/log-2', foot=True)
    p = log(Picture(), 100, '#a97350')
    p.paper(cut('-25,-74! -25,-112! 25,-112! 25,-74! 0,-70'), '#5c4a44', 3, 2)
    for y in (-82, -93, -104): p.line([(-24, y - 3), (24, y + 3)], '#8c7566', 3.6)
    p.paper(cut('20,-86! 46,-76! 38,-70! 44,-60! 20,-74!'), '#6d5950', 2, 1.5)
    for x, top in (-15, -130), (-5, -138), (6, -133), (15, -128): p.line([(x, -110), (x * 1.3, top)], '#d9b36a', 5)
    p.save('spring/log-in-rag', foot=True)
    p = Picture().line([(-8, -4), (-30, -36)], WOOD, 3.5).paper(disc(-33, -36, 14, 13), '#d9503f', 2, 1.6).flat(disc(-37, -40, 3), '#fff0da').flat(disc(-28, -33, 3), '#fff0da')
    for k, (x, y) in enumerate(((30, -8), (18, -13), (5, -11))): p.paper(disc(x, y, 11), '#f1d9a6' if k % 2 else '#e8c88c', 1.5, 1.4)
    p.paper(disc(-8, -17, 16, 15), '#f6e3b6', 2, 1.6)
    for side in (-1, 1): p.flat(disc(-11 + side * 6, -19, 3.4, 4.4), INK).flat(disc(-12 + side * 6, -21, 1.2), '#ffffff')
    p.flat(disc(-20, -12, 3.4, 2.4), '#ef9a80').flat(disc(0, -12, 3.4, 2.4), '#ef9a80').line([(-14, -11), (-10, -9), (-6, -11)], INK, 2).save('spring/woodworm', foot=True)


def make(): stove(), buds(), insects(), ash(), eggs(), cloth(), wishes(), hiding()
