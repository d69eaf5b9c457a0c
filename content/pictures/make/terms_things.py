"""What single solar terms bring: ice and its bank, brush and fire, a sapling, a statue and thunder."""
import math, random
from paper import *

ICE, WOOD, STONE, INK = '#cfe6ee', '#a8714c', '#bdb5a3', '#4a3034'


def ice():
    dice = random.Random(5)
    p = Picture().paper(cut('-270,8 -230,-62 -90,-104 90,-100 236,-58 272,6 214,74 40,98 -150,88'), ICE, 5, 2.6)
    for _ in range(9):
        x, y = dice.uniform(-200, 190), dice.uniform(-70, 60)
        p.line([(x, y), (x + 16, y - 9), (x + 38, y - 5), (x + 52, y - 14)], '#ffffff', 2.5, .8)
    p.flat(cut('-214,-30 -60,-46 110,-42 216,-22 206,32 70,46 -120,44 -214,24'), '#ffffff', .6)
    p.flat(cut('-206,-26 -60,-40 110,-37 208,-18 198,27 70,39 -120,37 -206,20'), '#5c93ad')
    for x, y in (-150, 6), (-20, 20), (110, -8), (60, 14): p.line([(x, y), (x + 22, y - 3), (x + 46, y)], '#9cc6d6', 3, .7)
    p.save('terms/ice')

    p = Picture().paper(cut('-44,-26! 30,-30! 48,-14! 46,24! -30,30! -47,14!'), dark(ICE, .06), 4, 2)
    p.flat(cut('-43,-25! 30,-29! 46,-14! -28,-8!'), '#f4fcff').flat(cut('-28,-8! 46,-14! 45,23! -29,29!'), '#b5d8e6')
    p.line([(-16, 0), (-4, 8), (2, 20)], '#eafaff', 2.5, .9).line([(22, -4), (28, 6)], '#eafaff', 2.5, .9)
    p.save('terms/ice-brick')

    p = Picture().paper(cut('-128,18 -112,-18 -30,-34 70,-30 122,-8 130,20 60,32 -70,32'), '#f7fbfc', 5, 2.4)
    p.flat(cut('-96,14 -30,-14 60,-12 104,12 40,22 -60,22'), '#dfeaf0').save('terms/bank')

    p = Picture().paper(cut('-4,-76! 4,-76! 4,34! -4,34!'), WOOD, 2.5, 1.5).paper(box(-13, -84, 26, 11, 4), dark(WOOD, .2), 2, 1.4)
    p.paper(cut('-8,28! 8,28! 11,62! 0,70! -11,62!'), '#8fa3ad', 2.5, 1.6).line([(0, 34), (0, 60)], '#dbe6ea', 2.5).save('terms/chisel', joint=(0, 68))

    p = Picture()
    for y in (-14, 10):
        p.paper(cut([(-104, y - 4, 1), (72, y - 4, 1), (106, y - 26), (112, y - 18), (84, y + 4, 1), (-104, y + 4, 1)]), dark(WOOD, .2),
                3, 1.5)
    for x in range(-88, 70, 29): p.paper(box(x, -34, 24, 40, 2), WOOD, 2.5, 1.5)
    p.line([(100, -24), (128, -44), (146, -38)], '#c9a06a', 4).save('terms/sledge')


def fire():
    dice = random.Random(3)
    p = Picture()
    for i in range(15):
        a = dice.uniform(-32, 32)
        x, long = dice.uniform(-52, 52), dice.uniform(60, 92)
        s, c = math.sin(math.radians(a)), math.cos(math.radians(a))
        p.line([(x, -4), (x * .5 + s * long * .5, -long * .42), (x * .25 + s * long, -long * .8 * c - 8)],
               dice.choice(('#8a6248', '#9c7350', '#77523f', '#b08558')), dice.uniform(5, 8))
    p.line([(-40, -26), (0, -20), (40, -27)], '#d9ab56', 6).save('terms/brush', foot=True)
    p = Picture().paper(cut('0,-112! 30,-66 42,-34 24,-2 -24,-2 -42,-34 -26,-58 -14,-44 -18,-80'), '#ee7a3c', 3, 2)
    p.flat(cut('4,-78! 22,-40 16,-6 -16,-6 -24,-30 -8,-34'), '#f9b54c').flat(cut('2,-46! 10,-22 6,-6 -8,-6 -10,-22'), '#fff0bd')
    p.save('terms/flame', joint=(0, 0))


def statue():
    """The Divine Farmer, with an ear of grain: three things are missing on his altar."""
    p = Picture().paper(box(-74, -22, 148, 28, 4), dark(STONE, .08), 4, 2).paper(box(-58, -44, 116, 26, 3), STONE, 3, 2)
    for x in (-34, 0, 34): p.flat(disc(x, -31, 10, 7), dark(STONE, .35))
    p.paper(cut('-44,-42! -40,-96 -26,-136 26,-136 42,-92 46,-42!'), light(STONE, .12), 4, 2.4)
    for x in (-20, 0, 20): p.line([(x * .7, -122), (x, -80), (x * 1.2, -48)], dark(STONE, .16), 3)
    p.paper(cut('-34,-112 -6,-96 20,-104 30,-90 8,-80 -30,-88'), STONE, 2, 1.6)
    p.paper(disc(0, -156, 25, 27), light(STONE, .2), 3, 2)
    for side in (-1, 1): p.paper(leaf(side * 10, -178, 20, 10, -90 + side * 34), STONE, 1.5, 1.2)
    p.line([(-11, -160), (-5, -158)], INK, 2.4, .7).line([(5, -158), (11, -160)], INK, 2.4, .7)
    p.line([(-6, -146), (0, -143), (6, -146)], INK, 2.2, .7).paper(cut('-10,-140! 0,-118! 10,-140!'), STONE, 1, 1)
    p.line([(22, -86), (36, -124), (40, -148)], '#c9a44c', 4)
    for k in range(5):
        for side in (-1, 1): p.paper(leaf(38 + k * .6, -128 - k * 7, 13, 6, -90 + side * 40), '#e6bd5c', 1, .8)
    p.save('terms/statue', foot=True)


def bolt():
    """One unit long, it points to the left, from where it starts."""
    shape = '0,-5! -26,-11! -22,-2! -55,-9! -49,2! -78,-4! -100,0! -72,6! -76,0! -44,9! -49,3! -16,8! -20,2! 0,5!'
    Picture().flat(cut(shape).grow(3), '#fff7c4', .5).flat(cut(shape), '#fffdf0').save('terms/bolt', joint=(0, 0), view=(-100, -20, 0, 20))


def gong():
    p = Picture()
    for x in (-46, 100): p.paper(box(x - 5, -104, 10, 106, 3), WOOD, 2.5, 1.6).paper(box(x - 13, -8, 26, 10, 3), dark(WOOD, .15), 2, 1.2)
    p.paper(cut('-66,-112! -56,-104 27,-101 110,-104 120,-112! 117,-97! 27,-91 -63,-97!'), '#c8503f', 3, 1.8)
    p.save('terms/gong-stand', foot=True)
    Picture().paper(disc(0, 32, 28), '#d9a545', 3, 2.2).flat(disc(0, 32, 18), '#e9bd62').flat(disc(0, 32, 8), '#f6d88c').save('terms/gong', joint=(0, 0))
    Picture().line([(0, 0), (0, 42)], WOOD, 5).paper(disc(0, 50, 14, 12), '#d9503f', 2.5, 1.6).save('terms/mallet', joint=(0, 0))


def finds():
    p = Picture()
    for a, tone in ((-112, '#2f7a5a'), (-92, '#3c9a6c'), (-72, '#e2a83e')):
        p.paper(leaf(-18, 56, 128, 34, a + 22), tone, 3, 1.8).line([(-18, 56), (-18 + 96 * math.cos(math.radians(a + 22)), 56 + 96 * math.sin(math.radians(a + 22)))],
                                                                  light(tone, .4), 2.4)
    p.paper(disc(-18, 58, 9), '#f3dcb4', 2, 1.2).save('items/Coq')
    p = Picture().paper(cut('0,-58! 44,-34 50,10 0,56 -50,10 -44,-34'), '#f08a5c', 5, 2.4)
    p.flat(cut('0,-46! 32,-28 36,8 0,40 -36,8 -32,-28'), '#f7ae7c')
    for r in (14, 26, 38): p.line([(-r, -8), (0, r * .9 - 4), (r, -8)], '#fbd5b0', 3, .9)
    p.flat(disc(-16, -26, 9, 6), '#fff4e2', .9).save('items/Squama')


def make(): ice(), fire(), statue(), bolt(), gong(), finds()
