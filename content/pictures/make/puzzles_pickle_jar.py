"""Granny Willow's pickles: a glass jar, what goes into it, and the page that tells the order."""
import math, random
from paper import *

GLASS, CLAY, LEAF, RADISH = '#d9eef0', '#b5643f', '#6fa653', '#fdf6ee'
WIDE, HIGH = 168, 40


def vegetables(turn):
    p, dice = Picture().flat(box(-WIDE / 2, -HIGH / 2, WIDE, HIGH, 10), '#e9efd0'), random.Random(turn)
    for i in range(4): p.line([(-76 + i * 8, 14 - i * 9), (0, 12 - i * 8), (76 - i * 6, 15 - i * 9)], (LEAF, '#88b862')[i % 2], 6)
    for i in range(5):
        x, y = -62 + i * 31 + dice.uniform(-5, 5), dice.uniform(-6, 6)
        if (i + turn) % 3: p.paper(disc(x, y, 14, 12), '#e8899a', 1.5, 0).flat(disc(x, y, 11.5, 9.5), RADISH)
        else: p.paper(cut([(x - 15, y + 4), (x - 6, y - 9), (x + 8, y - 5), (x + 15, y + 5), (x + 1, y + 9)]), '#eec772', 1.5, 1)
    return p


def chilli(p, x, y, turn, size=1.0):
    a = math.radians(turn)
    p.paper(leaf(x, y, 40 * size, 12 * size, turn, .25), '#d9402f', 1.5, 1)
    return p.line([(x, y), (x - 7 * size * math.cos(a), y - 7 * size * math.sin(a))], LEAF, 3 * size)


def star(p, x, y, r):
    for k in range(8): p.paper(leaf(x, y, r, r * .42, k * 45 + 10, 0), '#8a4f32', 1, .8)
    return p.flat(disc(x, y, r * .2), '#c98a52')


def spices():
    p, dice = Picture().flat(box(-WIDE / 2, -HIGH / 2, WIDE, HIGH, 10), '#f1d9b4'), random.Random(2)
    for _ in range(26): p.flat(disc(dice.uniform(-76, 76), dice.uniform(-14, 14), 3), dice.choice(('#7c4a3a', '#a8483c', '#5d3a34')))
    for x, y, a in ((-70, 8, -12), (-14, -8, 14), (34, 10, -16)): chilli(p, x, y, a)
    return star(star(p, -32, -2, 14), 22, 3, 13)


def brine():
    p = Picture().flat(box(-WIDE / 2, -HIGH / 2, WIDE, HIGH, 10), '#8fcbe0')
    p.line([(-78, -12), (-52, -16), (-26, -12), (0, -16), (26, -12), (52, -16), (78, -12)], '#e3f6fb', 4)
    for x, y, r in ((-50, 6, 5), (-20, 10, 3.5), (8, 3, 4.5), (40, 9, 5.5), (62, 2, 3)): p.flat(disc(x, y, r), '#c8eaf4')
    return p


def wine():
    p = Picture().flat(box(-WIDE / 2, -HIGH / 2, WIDE, HIGH, 10), '#f3cf7c')
    p.line([(-78, -11), (-40, -15), (0, -11), (40, -15), (78, -11)], '#fff2c8', 4)
    for x, y in ((-44, 4), (4, 7), (48, 3)): p.flat(cut([(x, y - 11, 1), (x + 7, y + 3), (x, y + 9), (x - 7, y + 3)]), '#e0a243')
    return p


def layers(): return vegetables(1), vegetables(2), spices(), brine(), wine()


BODY = '-58,-262! -58,-236 -98,-206 -104,-150 -104,-50 -94,0! 94,0! 104,-50 104,-150 98,-206 58,-236 58,-262!'


def rim(p):
    return p.paper(box(-66, -276, 132, 20, 8), light(GLASS, .4), 3, 2)


def shine(p):
    p.flat(cut('-92,-60 -90,-150 -80,-196 -72,-196 -80,-150 -82,-60'), '#ffffff', .75).flat(disc(84, -70, 5, 34), '#ffffff', .5)
    return p


def jar():
    Picture().paper(cut(BODY), GLASS, 5, 3).flat(cut(BODY).grow(-9), '#eef8f8').save('pickle_jar/jar', foot=True)
    rim(shine(Picture())).save('pickle_jar/glass', foot=True)
    p = Picture().paper(cut(BODY), GLASS, 5, 3).flat(cut(BODY).grow(-9), '#eef8f8')
    for i, layer in enumerate(layers()): p.add(layer, 0, -30 - i * 40)
    rim(shine(p)).paper(cut('-78,-252! -84,-284 -50,-306 50,-306 84,-284 78,-252! 60,-262 40,-250 20,-262 0,-250 -20,-262 -40,-250 -60,-262'), '#d9503f', 4, 2.2)
    for x, y in ((-50, -284), (-20, -292), (12, -284), (44, -290), (-4, -272), (30, -270), (-36, -270)): p.flat(disc(x, y, 4), '#fbe3b0')
    p.line([(-70, -258), (0, -254), (70, -258)], '#f2c14e', 6).save('pickle_jar/closed', foot=True)
    for name, layer in zip(('vegetables', None, 'spices', 'brine', 'wine'), layers()):
        if name: layer.save(f'pickle_jar/{name}', view=(-WIDE // 2, -HIGH // 2, WIDE // 2, HIGH // 2))


def page():
    p = Picture().paper(box(-9, 60, 18, 122, 3), '#a8714c', 3, 1.8).paper(cut('-34,186! -28,168 0,160 28,170 36,186!'), '#f6f9fe', 2, 1.4)
    p.paper(cut('-88,-124! 88,-128! 92,120! 40,128 -30,118 -90,126!'), '#fbeed2', 4, 2.4)
    p.paper(cut(BODY).scale(.72).move(-8, 104), GLASS, 3, 2).flat(cut(BODY).scale(.66).move(-8, 102), '#eef8f8')
    for i, layer in enumerate(layers()): p.add(layer, -8, 84 - i * 29, .72)
    p.line([(78, 84), (78, -44)], '#b5643f', 4).line([(70, -32), (78, -46), (86, -32)], '#b5643f', 4)
    p.paper(disc(0, -118, 8), '#d9503f', 2, 1.4).save('pickle_jar/page')


def finds():
    p = Picture()
    for x, a in ((-8, -104), (2, -92), (12, -80)): p.paper(leaf(x, -12, 62, 18, a), LEAF, 2, 1.4)
    p.paper(cut('-34,-14 0,-24 32,-14 30,16 6,58! -2,62! -28,18'), '#f3b7c0', 4, 2.2).flat(cut('-24,6 0,0 24,6 20,24 3,58! -18,24'), RADISH)
    for k in range(4): p.line([(24 + k * 7, -44 + k * 3), (34 + k * 6, 4), (26 + k * 7, 52 - k * 5)], (LEAF, '#88b862')[k % 2], 6)
    p.paper(cut('-62,40 -50,16 -34,22 -26,38 -34,56 -52,58'), '#eec772', 3, 1.8).save('items/W_Vege')

    p = Picture().paper(cut('-42,52 -52,14 -26,-18! 26,-18! 52,14 42,52 0,60'), '#f0dfc0', 5, 2.4).flat(cut('12,56 30,30 28,-6 44,12 40,48'), '#dcc59c')
    p.paper(cut('-30,-22! -38,-52 -14,-44 0,-56 14,-44 38,-52 30,-22!'), '#f0dfc0', 3, 2).line([(-28, -20), (0, -16), (28, -20)], '#d9503f', 7)
    chilli(star(p, -8, 22, 20), 8, 34, -24).save('items/W_Dressing')

    p = Picture().paper(cut('-64,-18! 64,-18! 52,34 28,54! -28,54! -52,34'), '#e9ddcb', 5, 2.4).flat(cut('16,52 44,32 58,-12! 30,-12! 26,30'), '#d3c2a8')
    p.paper(disc(0, -18, 64, 17), '#f6efe2', 2, 1.6).flat(disc(0, -17, 54, 12), '#8fcbe0').flat(disc(-14, -19, 26, 4), '#d5f0f7')
    for x, y in ((-30, -44), (-4, -54), (24, -46)): p.paper(disc(x, y, 6), '#ffffff', 1.5, 1)
    p.save('items/W_SaltWater')

    p = Picture().paper(cut('-18,-40! -16,-24 -44,0 -46,34 -28,60! 28,60! 46,34 44,0 16,-24 18,-40!'), CLAY, 5, 2.4)
    p.flat(cut('10,58 32,34 32,0 12,-22 36,-4 42,32 26,58'), dark(CLAY, .18))
    p.paper(cut([(0, -2, 1), (26, 24, 1), (0, 50, 1), (-26, 24, 1)]), '#d9402f', 2, 1.4).flat(cut([(0, 12), (8, 26), (0, 34), (-8, 26)]), '#f7cf6a')
    p.paper(cut('-24,-36! -26,-58 0,-68 26,-58 24,-36! 0,-30'), '#e8654a', 3, 2).line([(-21, -38), (0, -33), (21, -38)], '#f7cf6a', 5).save('items/W_PickleWine')


def make(): jar(), page(), finds()
