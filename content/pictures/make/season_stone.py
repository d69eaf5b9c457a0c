"""The Symbol Stone of each season: six hollows around a bud, for six wooden tokens. In the end they lie there."""
import math
from paper import *

STONE = '#b3b1a8'
TOKENS = '#7fb55a', '#5c9fb8', '#8b78b8', '#e88b9c', '#57a08a', '#e2a04a'


def stone(tokens):
    p = Picture().paper(cut('-132,-19 -108,-40! 108,-42! 134,-21 98,-7 -96,-7'), dark(STONE, .2), 4, 2.4)
    p.paper(cut('-106,-22! -118,-120 -94,-226 -40,-284 32,-286 90,-232 118,-126 108,-22!'), STONE, 7, 2.8)
    p.flat(cut('70,-26! 84,-140 64,-226 40,-272! 90,-226 114,-126 105,-26!'), dark(STONE, .1))
    p.flat(cut('-98,-40! -108,-120 -86,-212 -40,-268! -68,-206 -88,-120 -86,-40!'), light(STONE, .35))
    p.paper(disc(0, -160, 92), light(STONE, .2), 3, 2).flat(disc(0, -160, 84), dark(STONE, .03))
    for i in range(6):
        a = math.radians(60 * i - 90)
        x, y = 56 * math.cos(a), -160 + 56 * math.sin(a)
        p.flat(disc(x, y, 23), dark(STONE, .28)).flat(disc(x + 1, y + 3, 20), dark(STONE, .15))
        if tokens: p.paper(disc(x, y, 21), '#d9b07c', 2, 1.6).flat(disc(x, y, 15), tokens[i])
    p.paper(disc(0, -160, 19), '#cbd6a6', 2, 1.6)
    for a in (-150, -90, -30): p.paper(leaf(0, -154, 20, 11, a), '#7fb55a', 1, 1)
    for x, y, r in ((-88, -28, 26), (88, -26, 30), (-56, -20, 20)):
        p.paper(puff(x, y, r, r * .5, 7, .16, x), '#8fb56a', 2, 1.6)
    return p


def make():
    stone(()).save('season/symbol-stone', foot=True)
    stone(TOKENS).save('season/symbol-stone-full', foot=True)
