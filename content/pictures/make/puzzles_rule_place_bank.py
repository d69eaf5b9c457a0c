"""The Kitchen God in his niche, the table that is laid for his journey, and what lies ready for it."""
import math
from paper import *
from ui_kit import INK, RED, GOLD

WALL, WOOD, CLOTH, SKIN = '#f4dfc2', '#b07a4c', '#c4473a', '#f5c9a4'


def kitchen():
    p = Picture().flat(box(-430, -360, 860, 720, 20), WALL)
    for y in range(-330, 40, 46):  # plastered bricks
        for k in range(-4, 5): p.flat(box(k * 104 + (52 if y // 46 % 2 else 0) - 40, y, 82, 30, 5), dark(WALL, .035))
    p.paper(cut('-196,20! -196,-210 -150,-306 0,-344 150,-306 196,-210 196,20!'), '#8e3b32', 7, 3)
    p.flat(cut('-176,20! -176,-204 -134,-290 0,-322 134,-290 176,-204 176,20!'), GOLD)
    p.flat(cut('-166,20! -166,-200 -126,-280 0,-311 126,-280 166,-200 166,20!'), '#f7d9a0')
    for r, tone in ((150, '#f9e3b4'), (118, '#fbecc8')): p.flat(disc(0, -150, r, r * .95), tone)
    for s in (-1, 1):  # paper strips, and a candle below each
        p.paper(box(s * 292 - 44, -316, 88, 250, 4), RED, 5, 2.4)
        for k in range(4): p.flat(cut([(s * 292, -298 + k * 58, 1), (s * 292 + 22, -276 + k * 58, 1), (s * 292, -254 + k * 58, 1), (s * 292 - 22, -276 + k * 58, 1)]), GOLD)
        p.paper(box(s * 292 - 15, -34, 30, 58, 6), '#e9573f', 3, 2).paper(cut([(s * 292, -74, 1), (s * 292 + 12, -46), (s * 292, -34), (s * 292 - 12, -46)]), '#ffd27a', 1, 1)
    p.paper(cut('-410,16! 410,16! 424,52! -424,52!'), WOOD, 7, 3).flat(cut('-412,20! 412,20! 414,28! -414,28!'), light(WOOD, .4))
    p.paper(cut('-400,50! 400,50! 400,196! 300,182 200,196! 100,182 0,196! -100,182 -200,196! -300,182 -400,196!'), CLOTH, 6, 3)
    p.line([(-396, 66), (396, 66)], GOLD, 5)
    p.paper(box(-400, 214, 800, 138, 20), dark(WOOD, .12), 6, 3).flat(box(-386, 226, 772, 116, 14), light(WOOD, .25))
    p.save('rule_place_bank/kitchen', view=(-430, -360, 430, 360))
    p = Picture().paper(disc(0, 8, 78, 24), '#d8e4ea', 5, 2.4).flat(disc(0, 6, 62, 16), '#bcd0da').flat(disc(0, 8, 56, 13), '#eef5f8')
    p.save('rule_place_bank/plate', view=(-84, -22, 84, 42))
    Picture().flat(disc(0, 0, 66, 44), dark(WOOD, .05), .5).save('rule_place_bank/mat', view=(-70, -48, 70, 48))


def signs():
    def patch(): return Picture().paper(disc(0, 0, 50), '#fbe9cc', 2, 2)
    p = patch()  # a bee: sweet
    for s in (-1, 1): p.flat(leaf(s * 2, -12, 32, 20, -90 + s * 40, 0), '#bfe0ee')
    p.flat(disc(0, 6, 26, 17), '#f3b63f')
    for x in (-10, 2, 14): p.line([(x, -8), (x + 1, 20)], INK, 5)
    p.flat(disc(-25, 4, 9), INK).save('rule_place_bank/sweet', view=(-56, -56, 56, 56))
    p = patch()  # steam above a flame: warm
    for x in (-16, 2, 20): p.line([(x, -8), (x - 6, -18), (x + 4, -28), (x - 2, -38)], '#8fb3c4', 5)
    p.flat(cut('0,-6! 20,14 14,34 0,38 -14,34 -20,14'), '#ee7a3c').flat(cut('0,12! 9,24 0,34 -9,24'), '#fbd36a')
    p.save('rule_place_bank/warm', view=(-56, -56, 56, 56))
    p = patch()  # a tree with red fruit
    p.line([(0, 38), (0, 4)], '#8a5a40', 9).flat(puff(0, -8, 34, 28, 9, .12, 4), '#6fae4f')
    for x, y in ((-16, -8), (4, -20), (18, -4), (0, 4)): p.flat(disc(x, y, 6), '#d9463c')
    p.save('rule_place_bank/fruit', view=(-56, -56, 56, 56))


def god():
    robe = '#c8402f'
    p = Picture().paper(cut('-104,4! -112,-70 -84,-118 -36,-134 36,-134 84,-118 112,-70 104,4!'), robe, 6, 2.6)
    p.flat(cut('-14,-128! 14,-128! 14,4! -14,4!'), GOLD).flat(cut('-8,-128! 8,-128! 8,4! -8,4!'), dark(robe, .12))
    for s in (-1, 1):
        for k in range(3): p.paper(disc(s * (44 + k * 14), -30 - k * 22, 11), GOLD, 1, 1).flat(disc(s * (44 + k * 14), -30 - k * 22, 6), robe)
        p.paper(cut([(s * 106, -64), (s * 96, -20), (s * 30, -22, 1), (s * 20, -50, 1), (s * 66, -64)]), light(robe, .1), 4, 2)
    p.paper(disc(0, -38, 19, 16), SKIN, 2, 1.8).paper(box(-7, -106, 14, 84, 4), '#f2e6cf', 3, 2)
    p.save('rule_place_bank/body', view=(-120, -140, 120, 8))
    p = Picture()
    for s in (-1, 1): p.paper(cut([(s * 40, -104, 1), (s * 108, -112), (s * 112, -96), (s * 44, -90, 1)]), INK, 3, 1.6)
    p.paper(cut('-52,-84! -50,-126 -26,-130 -22,-156 22,-156 26,-130 50,-126 52,-84!'), INK, 4, 2).paper(disc(0, -112, 11), GOLD, 2, 1.6)
    for s in (-1, 1): p.paper(disc(s * 50, -56, 10, 14), SKIN, 2, 1.6)
    p.paper(cut('-50,-88! 50,-88! 54,-50 34,-12 0,0 -34,-12 -54,-50'), SKIN, 3, 2)
    for s in (-1, 1):
        p.line([(s * 29, -62), (s * 20, -68), (s * 11, -62)], INK, 4).line([(s * 34, -76), (s * 20, -82), (s * 8, -77)], INK, 6).flat(disc(s * 32, -48, 9, 6), '#ef8f78', .7)
        p.paper(cut([(s * 2, -36, 1), (s * 22, -38), (s * 44, -14), (s * 50, 18, 1), (s * 28, 0), (s * 4, -26, 1)]), INK, 2, 1.4)
    p.paper(disc(0, -48, 8, 7), dark(SKIN, .07), 1, 1).line([(-8, -22), (0, -18), (8, -22)], '#b9433a', 4)
    p.paper(cut('-16,-12! 0,-8 16,-12! 10,30 0,52! -10,30'), INK, 2, 1.4).save('rule_place_bank/head', view=(-118, -162, 118, 56))


def finds():
    p = Picture()
    for x, y, r in ((-30, 22, 36), (34, 26, 32), (2, -16, 38)):
        p.paper(disc(x, y, r, r * .92), '#f3d489', 4, 2.2)
        for k in (-.5, 0, .5): p.line([(x + k * r * .4, y - r * .8), (x + k * r * 1.1, y), (x + k * r * .4, y + r * .8)], '#dba94f', 3)
        p.flat(disc(x - r * .4, y - r * .35, r * .16, r * .24), '#fffaf0', .9)
    for a in range(9): p.flat(disc(46 * math.cos(a * 2.4) * .9, 10 + 40 * math.sin(a * 2.4) * .8, 3), '#fff6e0')
    p.save('items/W_Sugar')
    p = Picture()
    for x in (-14, 10): p.line([(x, -54), (x - 6, -64), (x + 5, -74), (x, -84)], '#c3d3da', 5, .8)
    p.paper(cut('-12,-46! 12,-46! 14,-26 44,4 44,40 24,58! -24,58! -44,40 -44,4 -14,-26'), '#6f9aa8', 5, 2.4)
    p.flat(cut('14,52 34,34 34,6 14,-18 28,4 28,32'), dark('#6f9aa8', .2)).line([(40, 2), (70, -6), (62, 34), (42, 36)], '#5b8594', 8)
    p.line([(-42, 12), (-66, 0), (-74, -20)], '#6f9aa8', 11).paper(disc(0, -50, 17, 9), '#d9503f', 2, 1.6)
    p.flat(disc(0, 22, 15), '#f5e3c0').flat(disc(0, 22, 9), '#d9503f').save('items/W_WineWind')
    p = Picture().line([(2, -32), (10, -62)], '#7a4a34', 7).paper(leaf(10, -50, 40, 20, -20), '#a9a452', 3, 1.6)
    p.paper(cut('0,-36! 32,-50 60,-28 58,20 28,54 0,46! -28,54 -58,20 -60,-28 -32,-50'), '#cf5a3c', 5, 2)
    for x, y in ((-30, 6), (22, 10), (-2, 26)): p.line([(x - 12, y), (x, y + 5), (x + 12, y)], '#a8402e', 3, .6)
    p.flat(disc(-28, -18, 11, 15), '#f0a184').flat(disc(30, -14, 10, 14), '#eeb24f', .6).save('items/W_Apple')
    p = Picture().paper(cut('-78,-34! 30,-34! 30,34! -70,34 -80,16!'), '#c9d5dc', 5, 2.4).flat(cut('-78,20! 30,22! 30,34! -70,34'), '#eef4f7')
    p.flat(disc(10, -18, 6), '#8fa3ad').paper(box(30, -20, 56, 24, 10), '#8a5a40', 4, 2)
    for x in (46, 68): p.flat(disc(x, -8, 4), GOLD)
    p.save('items/W_Knife')


def make(): kitchen(), signs(), god(), finds()
