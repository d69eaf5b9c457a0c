"""A belt of wooden slats that carries ice, and the cellar where it lies until summer."""
import random
from paper import *

WOOD, SNOW = '#b98352', '#f6f9fe'


def belt():
    """Six units long, as many slats as fit: its ends meet."""
    p = Picture().flat(box(-300, -15, 600, 30), '#7c5238')
    for i in range(20): p.paper(box(-298 + i * 30, -12, 26, 24, 3), WOOD if i % 2 else light(WOOD, .14), 0, 1.6)
    p.save('conveyor/strip', view=(-300, -15, 300, 15), repeats=True)

    p = Picture()
    for x in (-250, 250):
        for side in (-1, 1): p.paper(cut([(x + side * 34 - 8, 4, 1), (x + side * 34 + 8, 4, 1), (x + side * 10 + 7, -60, 1), (x + side * 10 - 7, -60, 1)]), dark(WOOD, .22), 3, 1.6)
    p.paper(box(-290, -70, 580, 18, 4), dark(WOOD, .3), 3, 1.8)
    p.paper(cut('-292,6! -280,-10 -240,-16 -210,-6 -206,6!'), SNOW, 2, 1.4).paper(cut('206,6! 214,-8 250,-18 284,-8 292,6!'), SNOW, 2, 1.4)
    p.save('conveyor/frame', foot=True)
    p = Picture().paper(disc(0, 0, 37), dark(WOOD, .12), 3, 2).flat(disc(0, 0, 27), light(WOOD, .1)).paper(disc(0, 0, 8), '#7c5238', 1.5, 1)
    for a in range(0, 180, 60): p.line([leaf(0, 0, 24, 1, a + b).corners[2][0] for b in (0, 180)], dark(WOOD, .2), 4)
    p.save('conveyor/roller')


def cellar():
    dice = random.Random(8)
    p = Picture().paper(cut('-216,0 -208,-90 -150,-216 -10,-262 130,-222 204,-96 218,0 100,8 -100,8'), SNOW, 6, 2.6)
    p.flat(cut('-130,-204 -10,-246 110,-210 30,-222 -60,-222'), '#ffffff')
    p.paper(cut('-140,4! -140,-152 -96,-186 96,-186 140,-152 140,4!'), '#8d8a9c', 4, 2.4).flat(cut('-120,4! -120,-144 -86,-168 86,-168 120,-144 120,4!'), '#39405f')
    p.flat(cut('-120,4! -120,-60 -40,-40 60,-52 120,-36 120,4!'), '#454d70')
    for x in (-130, 130):
        for y in range(-136, 0, 34): p.line([(x - 8, y), (x + 8, y)], '#6f6c80', 3)
    for _ in range(40):
        x, y = dice.uniform(-112, 86), dice.uniform(-13, 0)
        p.line([(x, y), (x + dice.uniform(14, 28), y + dice.uniform(-7, 7))], dice.choice(('#e0b964', '#c99d48', '#f0d084')), 3)
    p.paper(cut('-152,-150! -100,-202 0,-212 100,-202 152,-150! 100,-178 0,-188 -100,-178'), '#a8714c', 3, 2)
    for s in (-1, 1): p.paper(cut([(s * 250, 0), (s * 226, -16), (s * 176, -30), (s * 128, -20), (s * 84, -2), (s * 160, 14)]), SNOW, 0, 2)
    p.save('conveyor/cellar', view=(-256, -270, 256, 20), joint=(0, 0))


def make(): belt(), cellar()
