"""Spring, Grain Rain: the Divine Farmer's altar, the rooster, tea from the bush to the cup, and who lives behind the clover."""
import math, random
from paper import *

STONE, WOOD, INK = '#cfc6b4', '#b27648', '#4a3034'
YOUNG = ('#cfe87c', '#b9dd66', '#a3d05a')


def carved(p, sign, x, y, tone):
    """What an altar's hollow is meant for: the sky, the water or the yard."""
    if sign == 'sky':
        for dx, dy, r in ((-10, 1, 7), (1, -3, 9.5), (11, 1, 7)): p.flat(disc(x + dx, y + dy, r), tone)
        p.flat(box(x - 17, y + 1, 35, 7, 3), tone)
    elif sign == 'water':
        for k in (-4, 4): p.line([(x - 18, y + k), (x - 9, y + k - 5), (x, y + k), (x + 9, y + k - 5), (x + 18, y + k)], tone, 3.4)
    else:
        for k in (-14, 0, 14): p.line([(x + k, y + 7), (x + k, y - 8)], tone, 3.4)
        p.line([(x - 19, y - 2), (x + 19, y - 2)], tone, 3.4)


def altar():
    p = Picture().paper(cut('-150,2! -140,-18! 140,-18! 150,2!'), dark(STONE, .1), 5, 2.2)
    p.paper(cut('-128,-14! -126,-48! 126,-48! 128,-14!'), STONE, 4, 2.2)
    for x, sign in ((-80, 'sky'), (0, 'water'), (80, 'yard')):
        p.paper(box(x - 31, -43, 62, 25, 5), dark(STONE, .07), 0, 1.2)
        carved(p, sign, x, -30, dark(STONE, .42))
    p.paper(cut('-136,-46! -118,-84! 118,-84! 136,-46!'), light(STONE, .25), 4, 2.4)
    for x in (-80, 0, 80):
        p.flat(disc(x * .97, -65, 31, 12), '#fffaf0').flat(disc(x * .97, -66, 29, 11), dark(STONE, .34)).flat(disc(x * .97 + 1, -63, 25, 7.5), dark(STONE, .48))
    for x in (-138, 132): p.paper(puff(x, -2, 17, 10, 5, .16, x + 200), '#7fae54', 2.5, 1.4)
    p.save('spring/altar', foot=True)

    p = Picture()  # the cloth before it, where gifts lie until all have come
    for x in range(-144, 145, 16): p.line([(x, 38), (x * 1.02, 47)], '#e9c98c', 2.4)
    p.paper(cut('-150,40! -132,-42! 132,-42! 150,40!'), '#cf5848', 2.5, 2).flat(cut('-139,32! -124,-35! 124,-35! 139,32!'), '#f6c35c')
    p.flat(cut('-135,29! -121,-32! 121,-32! 135,29!'), '#fdf1d8').save('spring/altar-cloth')


def rooster():
    gold, rust, green = '#eeb14a', '#c9663c', '#2f7a5a'
    p = Picture()
    for x in (-8, 12):
        p.line([(x, -26), (x, -3)], '#e8a13e', 4.5).line([(x - 9, 0), (x, -3), (x + 9, 0)], '#e8a13e', 4)
    p.paper(cut('-46,-62 -48,-104! -12,-96 14,-72 46,-82! 50,-44 26,-18 -14,-18 -38,-34'), rust, 4, 2.2)
    p.paper(cut('-14,-62 12,-66 44,-56! 32,-32 4,-28 -14,-42'), green, 2.5, 1.8).line([(0, -46), (18, -44), (32, -48)], light(green, .3), 2.6)
    p.paper(cut('-46,-70 -30,-52 -8,-62! -12,-40 -30,-34 -42,-46'), dark(rust, .18), 0, 1).save('spring/rooster-body', joint=(0, 0))
    p = Picture()
    for x, y, r in ((-58, -146, 10), (-46, -154, 12), (-32, -150, 11), (-22, -140, 9)): p.paper(disc(x, y, r * .85, r), '#dd4b3e', 2, 1.4)
    p.paper(cut('-64,-120 -46,-142 -22,-132 -12,-104 0,-76! -18,-82! -26,-70! -36,-80! -48,-70! -50,-92 -60,-104'), gold, 3, 2)
    p.paper(cut('-60,-124! -84,-114! -60,-108!'), '#f2c14e', 2, 1.4).paper(disc(-57, -97, 7, 12), '#dd4b3e', 2, 1.3)
    p.flat(disc(-45, -120, 4.4, 5.2), INK).flat(disc(-46.5, -122, 1.5), '#ffffff').save('spring/rooster-head', joint=(-26, -84))
    p = Picture()
    for a, long, tone in ((-22, 66, dark(green, .2)), (-44, 84, green), (-66, 92, '#3c9a6c'), (-88, 82, dark(green, .1))):
        p.paper(leaf(36, -62, long, 22, a, .24), tone, 3, 1.8)
    p.save('spring/rooster-tail', joint=(38, -62))
    Picture().paper(leaf(36, -62, 104, 22, -55, .3), '#e2a83e', 3, 1.8).line([(40, -66), (66, -106), (92, -146)], '#f6dc9a', 2.4).save('spring/rooster-pride', joint=(38, -62))


def tea():
    dice = random.Random(8)
    p = Picture()  # a row of bushes, to be picked
    for x in (-54, -18, 20, 56): p.paper(puff(x, -13, 25, 17, 7, .1, x + 99), mix('#62a84c', '#7dbb52', dice.random()), 3, 1.8)
    p.save('spring/tea-row', foot=True)
    p = Picture()
    for x in (-62, -46, -28, -10, 10, 27, 46, 63):
        y = -34 - 6 * math.cos(x * .17)
        p.line([(x, -18), (x + 1, y + 2)], '#8fc04c', 2.6)
        for a in (-148, -32): p.paper(leaf(x, y, 17, 9, a), dice.choice(YOUNG), 1.4, 1.1)
        p.paper(leaf(x, y + 1, 24, 8, -90 + dice.uniform(-9, 9), 0), '#e4f39a', 1.4, 1.1)
    p.save('spring/tea-buds', foot=True)
    Picture().paper(leaf(-4, 10, 25, 12, -146), YOUNG[2], 1.5, 1.1).paper(leaf(-4, 10, 25, 12, -34), YOUNG[1], 1.5, 1.1).paper(
        leaf(-4, 11, 32, 9, -90, 0), '#e4f39a', 1.5, 1.1).save('spring/tea-leaf')

    straw = '#dcae68'
    Picture().paper(disc(0, -52, 47, 13), dark(straw, .32), 3, 2).save('spring/tea-basket-inside', foot=True)
    p = Picture()
    for i in range(34):
        x = dice.uniform(-36, 36)
        p.paper(leaf(x, 0 - dice.uniform(0, 20) * (1 - (x / 42)**2), 17, 9, dice.uniform(-170, -10)), dice.choice(YOUNG), 1.4, 1)
    p.save('spring/tea-heap', foot=False, joint=(0, 2))
    p = Picture().paper(cut('-48,-52! -24,-42 24,-42 48,-52! 35,0! 0,5 -35,0!'), straw, 4, 2)
    for y, w in ((-31, 41), (-18, 38), (-5, 34)): p.line([(-w, y - 2), (0, y + 6), (w, y - 2)], dark(straw, .2), 2.6)
    for x in (-28, -14, 0, 14, 28): p.line([(x * 1.15, -43), (x * .85, 1)], dark(straw, .16), 2.2)
    p.save('spring/tea-basket', foot=True)


def table():
    p = Picture()
    for x in (-172, -58, 60, 164): p.paper(box(x, -50, 12, 54, 2), dark(WOOD, .25), 2.5, 1.5)
    p.paper(cut('-204,-50! -176,-88! 176,-88! 204,-50!'), light(WOOD, .2), 5, 2.4).paper(box(-204, -51, 408, 11, 3), WOOD, 2.5, 1.5)
    p.paper(cut('-196,-63! -188,-75! 188,-75! 196,-63!'), '#cf5848', 0, 1.2)
    for x in range(-170, 171, 34): p.flat(cut([(x - 6, -69, 1), (x, -73, 1), (x + 6, -69, 1), (x, -65, 1)]), '#f6c35c')
    for side in (-1, 1):
        p.paper(cut([(side * 197, -62, 1), (side * 205, -50, 1), (side * 205, -22, 1), (side * 190, -30, 1), (side * 190, -61, 1)]), dark('#cf5848', .1), 1, 1)
    p.save('spring/tea-long-table', foot=True)
    for name, tea in (('empty', None), ('full', '#a8c24e')):
        p = Picture().paper(cut('-17,-22! 17,-22! 11,-2! 0,1 -11,-2!'), '#eef2ec', 2.5, 1.5).paper(disc(0, -22, 17, 5.5), '#fffdf6', 0, 1)
        p.flat(disc(0, -21.5, 14, 4), tea or '#d3dbd3')
        if tea: p.flat(leaf(-6, -21, 11, 4, -8), '#6f9f3c')
        p.line([(-9, -11), (0, -8), (9, -11)], '#7fb0ae', 2.4).save(f'spring/tea-cup-{name}', foot=True)
    pot = '#5f8f88'
    p = Picture().line([(-30, -62), (-22, -86), (22, -86), (30, -62)], '#a97350', 5)
    p.paper(cut('30,-26! 52,-34 60,-56! 70,-54! 64,-24 34,-10!'), dark(pot, .06), 3, 1.8)
    p.paper(cut('-38,-30 -30,-58 0,-66 30,-58 38,-30 26,-4! 0,0 -26,-4!'), pot, 4, 2.2).paper(cut('-20,-62! 0,-72 20,-62! 0,-57'), light(pot, .15), 2, 1.4)
    p.paper(disc(0, -73, 5.5), '#f6c35c', 1.5, 1).flat(leaf(-14, -26, 26, 13, -20), light(pot, .45)).save('spring/tea-pot', foot=True)


def gorsel():
    """Somebody small, who lives where clovers have four leaves."""
    p = Picture().line([(0, 0), (-2, -24), (0, -46)], '#6fa54a', 4)
    for a in (-135, -45, 45, 135):
        x, y = 20 * math.cos(math.radians(a)), -48 + 17 * math.sin(math.radians(a))
        heart = cut('0,0! -17,-10 -19,-25 -8,-31 0,-23! 8,-31 19,-25 17,-10').scale(.86).turn(a + 90).move(0, -48)
        p.paper(heart, '#6cb255', 2.5, 1.6).line([(0, -48), (x * .9, -48 + (y + 48) * .9)], '#b9e08a', 2.2)
    p.save('spring/clover', foot=True)
    skin, green = '#f4c9a0', '#5f9f4c'
    p = Picture()
    for side in (-1, 1): p.paper(leaf(side * 20, -34, 34, 14, -90 + side * 62), '#8cc05a', 2, 1.4)
    p.paper(cut('-27,0! -30,-34 -18,-56 18,-56 30,-34 27,0!'), green, 3.5, 2).line([(0, -50), (0, -4)], '#b9e08a', 2.6)
    for y in (-40, -24): p.paper(disc(0, y, 4), '#f6c35c', 1, 1)
    for side in (-1, 1): p.paper(leaf(side * 22, -80, 25, 14, -90 + side * 74, 0), skin, 2, 1.4)
    p.paper(disc(0, -80, 29, 26), skin, 3, 2)
    for side in (-1, 1):
        p.flat(disc(side * 11, -82, 4, 5.4), INK).flat(disc(side * 11 - 1.4, -84, 1.5), '#ffffff').flat(disc(side * 18, -72, 6, 3.6), '#f0958a', .7)
    p.paper(disc(0, -75, 4.4, 3.6), dark(skin, .1), 0, 1).line([(-8, -67), (0, -62), (8, -67)], INK, 2.4)
    for x, a in ((-15, -158), (15, -22), (-9, -122), (10, -58)): p.paper(leaf(x, -96, 34, 21, a), '#7fb84f', 2, 1.4)
    p.paper(cut('-31,-86! -26,-108 0,-116 26,-108 31,-86! 12,-95 -12,-95'), '#8fc85c', 2.5, 1.8).line([(0, -114), (3, -128), (-2, -138)], '#6fa54a', 4)
    for a in range(0, 360, 40): p.paper(leaf(-2, -142, 13, 7, a, 0), '#f6a9b6' if a % 80 else '#fbd0d6', 1, .8)
    p.flat(disc(-2, -142, 4), '#f6c35c')
    p.save('spring/gorsel', foot=True)


def lanterns():
    p = Picture().paper(cut('-5,2! -3,-236! 3,-236! 5,2!'), '#8f6546', 3, 1.6).line([(0, -228), (16, -240), (40, -238), (44, -226)], '#8f6546', 6)
    for y in (-60, -120, -180): p.line([(-5, y), (5, y)], '#6f4c3a', 2.4)
    p.paper(puff(0, -1, 18, 8, 6, .15, 3), '#7fae54', 2, 1.3).save('spring/lantern-pole', foot=True)
    p = Picture().paper(cut('-30,-6! -36,-54 -20,-82 20,-82 36,-54 30,-6! 0,-1'), '#f7b267', 3, 2)
    p.flat(cut('-20,-7! -22,-40 0,-58 22,-40 20,-7! 0,-3'), '#ffe6a3').paper(disc(0, -5, 30, 6), '#d9703c', 1.5, 1).flat(disc(0, -6, 12, 3), '#fff6d8')
    p.save('spring/sky-lantern', joint=(0, -40))


def river():
    """The arm that leads from the pond to the west: its bed, and the water in it. It opens into the pond at the right."""
    def band(half, right, point=26):
        xs = [x for x in range(-600, right, 130)] + [right]
        wave = lambda x: 9 * math.sin(x / 150) + 6 * math.sin(x / 67 + 1)
        upper = [(x, wave(x) - half) for x in xs]
        lower = [(x, wave(x + 40) + half) for x in reversed(xs)]
        return cut([upper[0] + (1, )] + upper[1:] + [(right + point, wave(right))] + lower[:-1] + [lower[-1] + (1, )])

    dice = random.Random(12)
    p = Picture().paper(band(99, 462, 0), '#c9d98b', 5, 2.4).flat(band(90, 470, 0), '#a98d63')
    for _ in range(46):
        x, y, r = dice.uniform(-570, 450), dice.uniform(-58, 58), dice.uniform(5, 12)
        p.flat(puff(x, y, r * 1.3, r * .8, 5, .08, int(r * 77)), dice.choice(('#b89d74', '#9c8058', '#c4ad86')))
    p.save('spring/river-bed', view=(-580, -125, 600, 125))
    p = Picture().flat(band(82, 478, 8), '#4f9196').flat(band(70, 505, 16), '#6db3b0').flat(band(42, 556, 30), '#86c6be')
    for x, y, w in ((-500, -20, 90), (-380, 26, 70), (-250, -34, 110), (-120, 12, 80), (10, -22, 100), (130, 34, 70), (240, -8, 90), (370, 20, 80)):
        p.flat(cut([(x - w / 2, y, 1), (x, y - 3.5), (x + w / 2, y, 1), (x, y + 3.5)]), '#f4fff4', .55)
    p.save('spring/river-water', view=(-580, -125, 600, 125))
    p = Picture()
    for x, side, r in ((-540, -1, 17), (-415, 1, 22), (-300, -1, 14), (-214, 1, 16), (-60, -1, 21), (70, 1, 15), (190, -1, 16), (318, 1, 21), (436, -1, 22), (448, 1, 19)):
        p.paper(puff(x, side * 92, r * 1.3, r * .8, 5, .06, x + 999), dice.choice(('#d8cfba', '#c4bba9', '#e6dcc6')), 3, 2)
    p.save('spring/river-stones', view=(-580, -125, 600, 125))


def make(): river(), altar(), rooster(), tea(), table(), gorsel(), lanterns()
