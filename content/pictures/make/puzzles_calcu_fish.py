"""Fish that add up: a clear stream between two banks, fish with a light belly for their number, and the basket."""
import math, random
from paper import *
from spring_things import weave

WATER, GRASS, SAND = '#a5dbe0', '#9fc777', '#efd9a8'
TONES = ('red', '#ee6a48'), ('gold', '#f6ae3a')


def fish(tone, swing):
    """Its nose points to the right; the tail swings by so many degrees."""
    p = Picture()
    tail = cut('8,0! -14,-27 -25,-30! -18,0 -25,30! -14,27').turn(swing).move(-36, 0)
    p.paper(tail, light(tone, .28), 2.5, 1.6)
    for y in (-9, 0, 9): p.line([(-41, y * .5), (-52, y * 1.7 - swing * .3)], tone, 2)
    p.paper(cut('-16,-30! -6,-49 24,-43! 20,-26!'), light(tone, .2), 2, 1.4)
    p.paper(leaf(-6, 27, 30, 17, 118 + swing * .6), light(tone, .2), 2, 1.4)
    p.paper(cut('-44,0 -26,-27 6,-38 38,-24 55,2 38,25 6,36 -26,25'), tone, 4, 2.2)
    p.flat(disc(2, 0, 27.5), dark(tone, .1)).flat(disc(2, -1, 26), '#fff6e3')
    p.line([(31, -15), (35, 0), (31, 15)], dark(tone, .2), 2.5)
    p.flat(disc(41, -7, 5.6), '#fffaf0').flat(disc(42.4, -7, 3.4), '#3a2c33').flat(disc(43.4, -8.4, 1.1), '#ffffff')
    return p.line([(46, 10), (51, 8)], dark(tone, .3), 2.4)


def fishes():
    for name, tone in TONES:
        for i, swing in enumerate((-16, 0, 16, 0)):
            fish(tone, swing).save(f'calcu_fish/{name}-{i + 1}', view=(-66, -54, 62, 54))
    for name, tone in (('mark', '#e6d4b6'), ('mark-done', '#ee6a48')):
        p = Picture().paper(cut('-10,0! -28,-15! -23,0 -28,15!'), light(tone, .25), 1.5, 1)
        p.paper(disc(4, 0, 20, 13), tone, 2, 1.4).flat(disc(14, -3, 2.6), '#fffaf0').save(f'calcu_fish/{name}', view=(-32, -22, 30, 22))


def stream():
    """Two rows of stones and lily leaves part it into three lanes."""
    dice, p = random.Random(5), Picture()
    p.flat(box(-410, -380, 820, 760, 16), WATER)
    for y in (-254, 0, 254): p.flat(box(-410, y - 84, 820, 168), light(WATER, .22))
    for i in range(27):
        x, y, w = dice.uniform(-290, 190), -365 + i * 28, dice.uniform(22, 52)
        p.line([(x, y), (x + w * .5, y - 5), (x + w, y), (x + w * 1.5, y + 4)], '#eefbf8', 4, .7)
    for y in (-127, 127):
        for i in range(11):
            x, yy = -292 + i * 54 + dice.uniform(-9, 9), y + dice.uniform(-5, 5)
            if i % 4 == 2:
                p.paper(disc(x, yy, 25, 15), '#7fb366', 3, 1.6).flat(cut([(x, yy, 1), (x + 26, yy - 9, 1), (x + 26, yy + 3, 1)]), WATER)
                if i == 6: p.paper(disc(x - 4, yy - 8, 9, 8), '#f7b0bc', 2, 1.4).flat(disc(x - 4, yy - 10, 4), '#fff0d8')
            else:
                r = dice.uniform(11, 19)
                p.paper(disc(x, yy, r * 1.25, r * .75), dice.choice(('#c3c4b8', '#aeb5ad', '#d6cfbb')), 4, 2)
    left = '-410,-380! -318,-380! -330,-300 -306,-220 -334,-130 -312,-40 -332,50 -308,140 -330,230 -312,310 -322,380! -410,380!'
    right = '410,-380! 268,-380! 282,-290 262,-200 284,-110 264,-20 282,70 262,160 284,250 266,320 274,380! 410,380!'
    for side, way in ((left, 13), (right, -13)):
        p.flat(cut(side).move(way), '#d5eeea').paper(cut(side).move(way * .3), SAND, 3, 2).paper(cut(side).move(-way), GRASS, 5, 2.4)
    for i in range(26):
        x, y = dice.choice((dice.uniform(-400, -356), dice.uniform(318, 400))), -360 + i * 28
        if i % 5 == 0: p.paper(disc(x, y, 6), dice.choice(('#fff4e2', '#f7c1c4', '#ffd978')), 1.5, 1).flat(disc(x, y, 2.2), '#f2a65a')
        else: p.line([(x - 5, y - 9), (x, y)], '#7fae5c', 3).line([(x + 6, y - 8), (x, y)], '#7fae5c', 3)
    for y in (-254, 0, 254):  # springs, out of which the fish come
        p.paper(disc(-364, y, 43, 40), SAND, 3, 2).flat(disc(-364, y, 35, 32), dark(WATER, .06)).flat(disc(-364, y + 4, 32, 27), light(WATER, .15))
        for x, high, lean in ((-396, 60, -8), (-390, 80, 2), (-380, 62, 14)):
            p.paper(leaf(x, y - 16, high, 12, -90 + lean, .08), '#7fae5c', 2.5, 1.4)
        p.paper(disc(-387, y - 82, 5, 16), '#9a6a48', 2, 1.6).paper(disc(-393, y - 14, 13, 8), '#c3c4b8', 2.5, 1.6)
    p.save('calcu_fish/stream', view=(-410, -380, 410, 380))


def basket():
    p = Picture()
    handle = [(62 * math.cos(a), -34 - 62 * math.sin(a)) for a in (math.radians(d) for d in range(0, 181, 15))]
    p.line([(x + 2, y + 4) for x, y in handle], SHADOW, 11, .16).line(handle, '#c89a5c', 10).line(handle, '#e3bd74', 5)
    weave(p, 0, 62, 64, 92)
    return p.paper(disc(0, 22, 41), '#d9503f', 4, 2).flat(disc(0, 22, 34), '#fff6e3')


def card():
    """Two and three are five, in dots."""
    def dots(p, x, y, *places):
        for a, b in places: p.flat(disc(x + a, y + b, 5.5), '#5a3528')
    p = Picture().add(basket(), 0, 62, 1.15)
    dots(p, 0, 87, (-14, -14), (14, -14), (0, 0), (-14, 14), (14, 14))
    p.add(fish(TONES[0][1], 8), -66, -64).add(fish(TONES[1][1], -8), 62, -84)
    dots(p, -64, -65, (-8, 7), (8, -7))
    dots(p, 64, -85, (-11, 10), (0, 0), (11, -10))
    p.save('calcu_fish/card', view=(-150, -160, 150, 150))


def ways():
    """Where the fish can go, and the lane in which there is no room for another one."""
    p = Picture()
    for y in (-12, 12): p.line([(-26, y + 12, 1), (0, y - 12, 1), (26, y + 12, 1)], '#5c9fa6', 15, .5)
    for y in (-12, 12): p.line([(-26, y + 12, 1), (0, y - 12, 1), (26, y + 12, 1)], '#ffffff', 10)
    p.save('calcu_fish/way', view=(-40, -40, 40, 40))
    Picture().flat(box(-290, -92, 580, 184, 40), '#e0604a').flat(box(-280, -82, 560, 164, 32), '#f3a08f').save('calcu_fish/full-lane')
    p = Picture().paper(box(-172, -44, 344, 88, 20), WATER, 4, 2)
    for i in range(5): p.add(fish(TONES[i % 2][1], 0), -128 + i * 65, 0, .5)
    ring = [(-180, -52, 1), (180, -52, 1), (180, 52, 1), (-180, 52, 1), (-180, -52, 1)]
    p.line(ring, '#e0604a', 8).save('calcu_fish/full')


def drops():
    for i in range(4):
        p, far = Picture(), 16 + i * 13
        p.line([(far * 1.2 * math.cos(a * .3927), 8 + far * .45 * math.sin(a * .3927)) for a in range(17)], '#ffffff', 6 - i, .9 - i * .2)
        for a, r in ((-150, .9), (-118, 1.2), (-90, 1.45), (-62, 1.2), (-30, .9)):
            x, y = r * far * math.cos(math.radians(a)), r * far * math.sin(math.radians(a)) + i * i * 2.5
            p.flat(disc(x, y, 6.5 - i * 1.1, 8 - i * 1.3), '#f4fffd', .95 - i * .12)
        p.save(f'calcu_fish/splash-{i + 1}', view=(-90, -90, 90, 50))
        p, r = Picture(), 14 + i * 11
        p.line([(r * math.cos(a * .3927), r * math.sin(a * .3927)) for a in range(17)], '#ffffff', 7 - i * 1.4, .9 - i * .2)
        p.save(f'calcu_fish/ring-{i + 1}', view=(-56, -56, 56, 56))


def make():
    fishes(), stream(), card(), ways(), drops()
    basket().save('calcu_fish/basket', view=(-78, -104, 78, 76))
