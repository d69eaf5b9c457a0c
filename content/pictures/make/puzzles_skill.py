"""Games of skill: an egg that stands, false suns, a float among leaves, and a basket on two legs."""
import math, random
from paper import *
from spring_people import INK, SKIN, STRAW, arm, coat, face, hat, legs
from spring_neighbours import HAIR, back_hair

SHELL, SUN = '#fbe9d0', '#f4a63a'


def ground(line, width, height, radius=24):
    """What lies below that line, down to the round corners of a card."""
    x, y = width / 2 - radius, height / 2 - radius
    right = [(x + radius * math.cos(a * math.pi / 12), y + radius * math.sin(a * math.pi / 12), 1) for a in range(7)]
    left = [(-corner[0], *corner[1:]) for corner in reversed(right)]
    return cut([(*p, 1) if abs(p[0]) >= width / 2 else p for p in line] + right + left)


def egg(name, draw):
    p = Picture().paper(cut('0,0! -34,-8 -46,-46 -34,-96 0,-122 34,-96 46,-46 34,-8'), SHELL, 5, 2.6)
    p.flat(cut('12,-4! 26,-30 30,-70 18,-108 34,-92 44,-46 32,-10'), dark(SHELL, .08))
    for x, y, r in ((-24, -84, 3), (20, -98, 2.4), (-30, -32, 2.6), (10, -24, 3), (30, -66, 2.4)): p.flat(disc(x, y, r), '#dcae7e')
    for side in (-1, 1): p.flat(disc(side * 22, -44, 7, 4.6), '#f4a58f', .7)
    draw(p)
    p.save(f'stand_egg/{name}', joint=(0, 0))


def curious(p):
    for side in (-1, 1): p.flat(disc(side * 13, -56, 3.8, 4.8), INK)
    p.line([(-6, -43), (0, -40), (6, -43)], '#b5483a', 2.6)


def yawns(p):
    for side in (-1, 1): p.line([(side * 13 - 6, -57), (side * 13, -54), (side * 13 + 6, -57)], INK, 2.6)
    p.flat(disc(0, -38, 7, 9), '#a5423b').flat(disc(0, -34, 4.6, 4), '#e88a7c')


def proud(p):
    for side in (-1, 1): p.line([(side * 13 - 6, -54), (side * 13, -59), (side * 13 + 6, -54)], INK, 2.6)
    p.flat(cut('-11,-47! 0,-45 11,-47! 6,-35 0,-32 -6,-35'), '#a5423b')


def stand_egg():
    egg('egg', curious), egg('yawns', yawns), egg('proud', proud)
    p = Picture().paper(cut('-128,20! -120,-14 -70,-26 60,-26 118,-12 130,20! 90,40 -90,40'), '#a9a6b0', 5, 2.6)
    p.flat(cut('-112,-10 -66,-21 58,-21 108,-8 0,2'), light('#a9a6b0', .3)).save('stand_egg/stone', joint=(0, -14))
    p = Picture()
    for k in range(12):
        a = k * math.pi / 6
        p.paper(cut([(math.cos(a - .12) * 84, math.sin(a - .12) * 84, 1), (math.cos(a) * 118, math.sin(a) * 118, 1), (math.cos(a + .12) * 84, math.sin(a + .12) * 84, 1)]), '#f7cf6a', 1, 1)
    p.save('stand_egg/glow')
    p = Picture().paper(box(-410, -250, 820, 500, 24), '#cfe3b4', 0, 0)
    p.flat(ground([(-410, 40), (-250, 6), (-60, 30), (150, -4), (410, 30)], 820, 500), '#a9cf7c')
    p.flat(ground([(-410, 130), (-200, 104), (60, 134), (260, 108), (410, 126)], 820, 500), '#97c26c')
    dice = random.Random(3)
    for _ in range(16):
        x, y = dice.uniform(-390, 390), dice.uniform(60, 230)
        for a in (-112, -90, -68): p.paper(leaf(x, y, 20, 6, a), '#82b058', 0, .8)
    for x, y, tone in ((-340, 92, '#f29aa5'), (-210, 204, '#fffaf0'), (300, 190, '#f7cf6a'), (350, 84, '#f29aa5')):
        for k in range(5): p.flat(disc(x + 7 * math.cos(k * 1.257), y + 7 * math.sin(k * 1.257), 5.4), tone)
        p.flat(disc(x, y, 4), '#e8a23d')
    p.save('stand_egg/meadow', view=(-410, -250, 410, 250))


def sun(name, eyes):
    p = Picture()
    for k in range(14):
        a = k * math.pi / 7
        p.paper(cut([(math.cos(a - .17) * 78, math.sin(a - .17) * 78, 1), (math.cos(a) * (112 if k % 2 else 98), math.sin(a) * (112 if k % 2 else 98), 1), (math.cos(a + .17) * 78, math.sin(a + .17) * 78, 1)]), '#e8703c', 2, 1.4)
    p.paper(disc(0, 0, 80), SUN, 5, 2.6).flat(disc(-6, -6, 62), light(SUN, .22))
    for side in (-1, 1): p.flat(disc(side * 38, 16, 12, 8), '#e8703c', .6)
    eyes(p)
    p.save(f'archery/{name}')


def archery():
    def glares(p):
        for side in (-1, 1): p.flat(disc(side * 24, -6, 7, 9), INK).line([(side * 12, -20), (side * 36, -28)], INK, 5)
        p.line([(-14, 28), (0, 22), (14, 28)], INK, 4)
    def blinks(p):
        for side in (-1, 1): p.line([(side * 24 - 11, -8), (side * 24, -2), (side * 24 + 11, -8)], INK, 5)
        p.flat(disc(0, 26, 8, 9), '#a5423b')
    def winks(p):
        p.line([(-35, -8), (-24, -14), (-13, -8)], INK, 5).flat(disc(24, -6, 7, 9), INK)
        p.flat(cut('-22,18! 0,23 22,18! 12,36 0,40 -12,36'), '#a5423b').flat(disc(4, 35, 8, 6), '#e88a7c')
    sun('sun', glares), sun('blinks', blinks), sun('winks', winks)
    p = Picture()
    p.line([(0, 0), (96, 0)], '#a97350', 5).paper(cut('92,-9! 120,0! 92,9! 98,0!'), '#8a97a0', 1.5, 1.2)
    for side in (-1, 1): p.paper(cut([(2, 0, 1), (-12, side * 11, 1), (12, side * 11, 1), (24, 0, 1)]), '#d9543f', 1, 1)
    p.save('archery/arrow', joint=(0, 0))
    p = Picture()
    for k in range(12): p.paper(disc(70 + k * 36, 0, 6 - k * .2), '#fffaf0', 1, 1)
    p.paper(cut('494,-15! 530,0! 494,15! 502,0!'), '#fffaf0', 1, 1).save('archery/sight', joint=(0, 0))
    p = coat(legs(Picture(), '#4f6076'), '#b5483a', '#f6c35c')
    p.paper(cut('-36,-122! -20,-134! 34,-52! 22,-40!'), '#7a4b36', 2, 1.6).save('archery/archer', foot=True)
    p = back_hair(Picture(), HAIR, 33).paper(disc(0, -194, 11, 10), HAIR, 2.5, 1.6)
    face(p, 0, -150, 30).paper(cut('-31,-150! -32,-174 0,-189 32,-174 31,-150! 20,-166 8,-171! -20,-166'), light(HAIR, .06), 2, 1.5)
    p.paper(cut('-32,-166! 0,-178 32,-166! 32,-157! 0,-169 -32,-157!'), '#d9543f', 2, 1.4).save('archery/archer-head', joint=(0, -128))
    def bow(p, x, y):
        p.line([(x - 8, y - 62), (x + 22, y - 34), (x + 26, y), (x + 22, y + 34), (x - 8, y + 62)], '#8a5a34', 7)
        p.line([(x - 8, y - 62), (x - 8, y + 62)], '#fffaf0', 2)
    arm('#b5483a', 26, -112, 0, 52, bow).save('archery/archer-arm', joint=(26, -112))


def fishing():
    dice = random.Random(8)
    p = Picture().paper(box(-450, -280, 900, 560, 24), '#8fc0c6', 0, 0)
    for k, tone in enumerate(('#82b6c0', '#74a9b6', '#669ba9')):
        y = -150 + k * 130
        p.flat(ground([(-450, y)] + [(-450 + i * 90, y + (12 if i % 2 else -10)) for i in range(1, 10)] + [(450, y)], 900, 560), tone)
    for _ in range(19):
        p.paper(leaf(dice.uniform(-425, 385), dice.choice((-1, 1)) * dice.uniform(120, 245), dice.uniform(30, 46), 20, dice.uniform(0, 360)), dice.choice(('#e8a23d', '#d9683a', '#c8503f', '#e9c15a')), 3, 1.6)
    p.save('fishing/water', view=(-450, -280, 450, 280))
    p = Picture().line([(0, -66), (24, -150), (70, -240)], '#f4f7f2', 2.2)
    for a, b, wide in (((70, -240), (150, -90), 5), ((150, -90), (250, 98), 8), ((250, 98), (376, 334), 12)): p.line([a, b], '#8a5a34', wide)
    p.save('fishing/rod', view=(-10, -250, 390, 350))
    p = Picture().paper(cut('-14,-8! 0,-52 14,-8!'), '#d9543f', 2, 1.8).line([(0, -52), (0, -74)], '#8a5a34', 4)
    p.paper(cut('-14,-8! 14,-8! 10,16 0,22 -10,16'), '#fffaf0', 2, 1.6)
    for r in (26, 40): p.line([(-r, 6), (-r * .5, 14), (r * .5, 14), (r, 6)], '#e6f3f3', 3, .8)
    p.save('fishing/float', joint=(0, 0))
    Picture().flat(disc(0, 0, 100, 58), '#e9f6f2').flat(disc(0, 0, 88, 48), '#8cc3c6').flat(disc(0, 0, 72, 37), '#bfe0dc').save('fishing/calm')
    for name, tone in (('fish', '#e07a45'),):
        p = Picture().paper(cut('-92,0! -130,-34! -122,0 -130,34!'), dark(tone, .1), 3, 1.8)
        p.paper(cut('-100,0! -50,-44 30,-46 84,-8 88,6 40,42 -50,38'), tone, 5, 2.4).paper(cut('-20,-42! 10,-66 34,-42!'), dark(tone, .12), 2, 1.5)
        for k in range(4): p.line([(-46 + k * 22, -20), (-38 + k * 22, 0), (-46 + k * 22, 18)], light(tone, .4), 3)
        p.flat(disc(56, -10, 8), '#fffaf0').flat(disc(58, -10, 4), INK).line([(74, 12), (64, 16), (56, 12)], INK, 2.6)
        p.save(f'fishing/{name}')
    Picture().paper(disc(0, 0, 24), '#eaf7f7', 2, 1.8).flat(disc(-8, -8, 6), '#ffffff').save('fishing/bubble')


def catch_item():
    p = Picture().line([(0, -30), (4, -50)], '#8a5a34', 6).paper(leaf(4, -46, 30, 15, -24), '#8fb85a', 2, 1.4)
    p.paper(cut('0,-30 22,-36 38,-10 26,28 0,34 -26,28 -38,-10 -22,-36'), '#e8632f', 4, 2.4).flat(disc(-14, -12, 8, 11), light('#e8632f', .35)).save('catch_item/fruit')
    p = Picture()
    for side in (-1, 1): p.paper(box(side * 26 - 8, 34, 16, 44, 4), SKIN, 2, 1.6).paper(cut([(side * 26 - 12, 92, 1), (side * 26 - 9, 76), (side * 26 + 10, 76), (side * 26 + 20, 92, 1)]), '#c8503f', 2, 1.4)
    p.save('catch_item/legs', joint=(0, 40))
    p = Picture().paper(disc(0, -50, 86, 19), dark(STRAW, .35), 2, 1.6)
    p.paper(cut('-86,-50! 0,-34 86,-50! 66,40 0,50 -66,40'), '#dba85e', 5, 2.6)
    for y in (-22, 2, 24): p.line([(-80 + (y + 30) * .26, y), (0, y + 12), (80 - (y + 30) * .26, y)], '#b98542', 4)
    for x in (-50, -25, 0, 25, 50): p.line([(x * 1.1, -36), (x * .9, 40)], '#c69149', 3)
    for side in (-1, 1): p.flat(disc(side * 20, 2, 6, 8), INK).flat(disc(side * 34, 16, 8, 5), '#f08f72', .8)
    p.line([(-8, 18), (0, 23), (8, 18)], INK, 3.4).save('catch_item/basket')
    dice = random.Random(5)
    p = Picture().paper(box(-470, -385, 940, 770, 24), '#f8e3bd', 0, 0)
    p.flat(ground([(-470, 210), (-300, 120), (-90, 190), (130, 130), (300, 176), (470, 120)], 940, 770), '#f0cf98')
    p.flat(ground([(-470, 318), (-200, 306), (120, 322), (470, 308)], 940, 770), '#c9b55a')
    p.paper(cut('-66,345! -34,65 -60,-115! 60,-115! 34,65 70,345!'), '#9a6b45', 6, 2.6)
    crown = (-250, -155, 190, 130, '#9a9a3c'), (250, -149, 190, 130, '#a8a24a'), (0, -205, 260, 160, '#b7ac4e'), (-130, -261, 170, 110, '#c4b95c'), (140, -265, 170, 104, '#cdb453')
    for x, y, rx, ry, tone in crown: p.paper(puff(x, y, rx, ry, 13, .1, int(rx + x)), tone, 6, 2.6)
    hung = []
    while len(hung) < 20:
        x, y = dice.uniform(-390, 390), dice.uniform(-350, -80)
        if any(math.dist((x, y), other) < 48 for other in hung) or not any(math.hypot((x - a) / rx, (y - b) / ry) < .78 for a, b, rx, ry, _ in crown): continue
        hung.append((x, y))
        p.paper(disc(x, y, 15), '#e8632f', 2, 1.6).flat(disc(x - 5, y - 5, 4), light('#e8632f', .4))
    p.save('catch_item/tree', view=(-470, -385, 470, 385))


def make(): stand_egg(), archery(), fishing(), catch_item()
