"""Spring: animals. Wings, tails and heads that move are pictures of their own; feet are at (0, 0)."""
from paper import *

INK = '#4a3034'


def eye(p, x, y, r=4):
    return p.flat(disc(x, y, r, r * 1.15), INK).flat(disc(x - r * .3, y - r * .4, r * .34), '#ffffff')


def hens():
    for name, tone, wing in (('hen', '#fff4e2', '#f0d9b8'), ('hen-brown', '#c98552', '#a96a42')):
        p = Picture()
        for x in (-6, 12):
            p.line([(x, -22), (x, -3)], '#e8a13e', 4).line([(x - 8, 0), (x, -3), (x + 8, 0)], '#e8a13e', 3.5)
        for a, long in ((-62, 50), (-42, 54), (-22, 48)): p.paper(leaf(26, -46, long, 22, a), dark(tone, .08), 2.5, 1.6)
        p.paper(cut('-50,-64 -38,-104! -16,-84 14,-70 50,-72! 50,-38 26,-16 -14,-16 -42,-34'), tone, 4, 2.2)
        p.paper(cut('-14,-58 12,-62 40,-50! 28,-30 2,-28 -14,-40'), wing, 2.5, 1.8)
        p.line([(0, -44), (18, -42), (30, -46)], dark(wing, .12), 2.4)
        p.save(f'spring/{name}-body')
        p = Picture()
        for x, y in ((-52, -124), (-42, -130), (-31, -126)): p.paper(disc(x, y, 8, 10), '#dd4b3e', 2, 1.4)
        p.paper(cut('-64,-100 -44,-122 -22,-112 -18,-84! -30,-66 -52,-72'), tone, 2.5, 2)
        p.paper(cut('-60,-106! -80,-98! -60,-92!'), '#f2b13e', 2, 1.4).paper(disc(-58, -84, 6, 9), '#dd4b3e', 2, 1.3)
        eye(p, -47, -103).save(f'spring/{name}-head', joint=(-34, -76))
    p = Picture()
    for x in (-5, 6): p.line([(x, -12), (x, -1)], '#e8a13e', 3)
    p.paper(disc(2, -22, 21, 17), '#fbd867', 3, 1.8).paper(disc(-12, -42, 15), '#fde08a', 2.5, 1.6)
    p.paper(cut('-25,-44! -36,-39! -25,-35!'), '#ee9a3e', 1.5, 1).paper(leaf(0, -26, 24, 13, 12), '#f2c14e', 1.5, 1.2)
    eye(p, -17, -44, 3).save('spring/chick')


def farm():
    pink = '#f6b4ac'
    p = Picture().paper(cut('-70,-58 -44,-96 20,-102 68,-82 76,-44 46,-18 -36,-16 -66,-32'), pink, 5, 2.4)
    p.flat(cut('-56,-36 0,-30 70,-50 46,-20 -36,-18'), dark(pink, .09)).paper(disc(30, -72, 15, 12), '#fbd3c8', 0, 0)
    p.save('spring/pig-body', joint=(0, -30))
    for name, tone in (('pig-leg', dark(pink, .03)), ('pig-leg-far', dark(pink, .16))):
        p = Picture().paper(box(-9, -36, 18, 38, 4), tone, 2.5, 1.6).flat(box(-9, -5, 18, 7, 2), dark(tone, .45))
        p.save(f'spring/{name}', joint=(0, -32))
    Picture().line([(0, 0), (16, -8), (12, -22), (4, -14), (18, -4)], dark(pink, .1), 5).save('spring/pig-tail',
            joint=(0, 0))
    p = Picture().paper(cut('-92,-96! -86,-118 -70,-120! -62,-98'), dark(pink, .1), 3, 1.6)
    p.paper(cut('-50,-98! -44,-120 -26,-116! -30,-92'), dark(pink, .1), 3, 1.6)
    p.paper(disc(-62, -74, 35, 32), light(pink, .1), 4, 2.2)
    for x in (-86, -46): p.flat(disc(x, -62, 7, 5), '#f28f86', .6)
    eye(eye(p, -80, -82), -52, -82).save('spring/pig-head', joint=(-40, -66))
    p = Picture().paper(disc(0, 0, 16, 12), '#ee968f', 2, 1.6)
    for x in (-5, 5): p.flat(disc(x, 0, 2.6, 3.8), INK)
    p.save('spring/pig-nose', joint=(0, 0))

    p = Picture()
    p.paper(cut('-34,0! -42,-26 -28,-60 2,-76 30,-62 44,-30 42,0!'), '#f2a65a', 4, 2.2)
    p.flat(cut('-20,0! -22,-26 -8,-46 8,-26 8,0!'), '#fff1dc')
    for y in (-58, -44, -30): p.line([(22 + (58 + y) * .3, y), (36 + (58 + y) * .25, y + 5)], '#d07f3c', 5)
    for x in (-20, 2): p.paper(disc(x, -5, 12, 7), '#fff1dc', 2, 1.4)
    p.save('spring/cat-body')
    Picture().paper(cut('34,-2! 70,2 86,-26 74,-62 86,-78! 62,-72 60,-52 70,-28 60,-16 34,-18!'), '#f2a65a', 3,
                    1.8).save('spring/cat-tail', joint=(36, -8))
    p = Picture().paper(cut('-40,-92! -42,-128! -18,-112!'), '#f2a65a', 3, 1.8)
    p.paper(cut('28,-92! 32,-128! 8,-112!'), '#f2a65a', 3, 1.8)
    p.flat(cut('-35,-100! -37,-118! -24,-108!'), '#f7c3b2').flat(cut('23,-100! 27,-118! 14,-108!'), '#f7c3b2')
    p.paper(disc(-5, -88, 38, 31), '#f7b46c', 4, 2.2).flat(disc(-5, -77, 19, 14), '#fff1dc')
    for x in (-13, -5, 3): p.line([(x, -117), (x, -108)], '#d07f3c', 4)
    for side in (-1, 1):
        p.line([(-5 + side * 20 - 5, -91), (-5 + side * 20, -95), (-5 + side * 20 + 5, -91)], INK, 3)
        for y in (-78, -72): p.line([(-5 + side * 24, y), (-5 + side * 42, y + (y + 75))], '#fffaf0', 1.8)
    p.flat(cut('-9,-84! -1,-84! -5,-79!'), '#d9604b')
    p.line([(-13, -76), (-9, -73), (-5, -77), (-1, -73), (3, -76)], INK, 2.2).save('spring/cat-head', joint=(-2, -66))

    fur = '#e9c48d'
    p = Picture()
    for x in (-28, 24): p.paper(box(x, -34, 13, 35, 4), dark(fur, .14), 2, 1.4)
    p.paper(cut('-50,-58 -30,-80 30,-76 54,-62 50,-32 20,-28 -34,-28'), fur, 4, 2.2)
    p.flat(cut('-40,-36 0,-36 46,-40 20,-30 -34,-30'), '#fff4e2')
    for x in (-42, 36): p.paper(box(x, -38, 14, 39, 5), fur, 3, 1.6)
    p.save('spring/dog-body')
    Picture().paper(cut('44,-66! 52,-98 76,-108 84,-92 72,-86 62,-62!'), fur, 3, 1.8).save('spring/dog-tail',
            joint=(50, -64))
    p = Picture().paper(cut('-74,-116! -72,-142! -50,-126!'), dark(fur, .12), 3, 1.6)
    p.paper(cut('-36,-126! -18,-140! -16,-112!'), dark(fur, .12), 3, 1.6)
    p.paper(disc(-46, -100, 31, 28), fur, 4, 2.2).flat(disc(-52, -90, 18, 14), '#fff4e2')
    p.flat(disc(-56, -97, 6, 4.6), INK).line([(-62, -86), (-56, -84), (-56, -91), (-56, -84), (-48, -86)], INK, 2.4)
    p.paper(cut('-58,-82! -48,-82! -50,-70 -56,-70'), '#ee7f7a', 1.5, 1).line([(-34, -74), (-22, -78)], '#d9503f', 6)
    eye(eye(p, -66, -106), -38, -106).save('spring/dog-head', joint=(-30, -78))


def wild():
    navy = '#3f4f70'
    p = Picture().paper(cut('26,-4! 66,-22! 50,-2! 72,14! 24,8!'), navy, 3, 1.6)
    p.paper(cut('-46,-2 -26,-18 10,-14 34,0! 6,14 -26,12'), navy, 3, 2)
    p.flat(cut('-36,6 -10,4 24,2! 4,12 -24,11'), '#fff4e2').flat(disc(-37, 1, 7, 5), '#d9604b')
    p.paper(cut('-46,-5! -58,0! -45,4!'), '#4a3034', 1, 0)
    eye(p, -33, -7, 2.8).save('spring/swallow-body')
    Picture().paper(cut('-16,-2! -6,-30 22,-62 54,-72! 38,-36 12,2!'), '#52658c', 3,
                    1.8).line([(0, -8), (20, -34), (42, -60)], '#7387ab', 2.4).save('spring/swallow-wing',
                    joint=(-2, -2))
    p = Picture()
    for side in (-1, 1):
        p.paper(disc(side * 25, -12, 18, 11).turn(side * -18, side * 25, -12), '#7fb552', 3, 1.8)
        p.paper(disc(side * 14, -4, 11, 5), '#9ccc62', 1.5, 1.2)
        p.paper(disc(side * 13, -43, 10), '#9ccc62', 2, 1.6)
    p.paper(cut('-28,-22 -22,-40 0,-44 22,-40 28,-22 16,-6 -16,-6'), '#9ccc62', 3, 2)
    p.flat(disc(0, -15, 15, 9), '#e6efb4')
    for side in (-1, 1):
        p.flat(disc(side * 13, -44, 6.5), '#fffaf0').flat(disc(side * 13, -44, 3.6, 4.4), INK)
        p.flat(disc(side * 18, -28, 4, 3), '#f4a58f', .8)
    p.line([(-13, -28), (0, -23), (13, -28)], '#4f7a3a', 2.6).save('spring/frog')
    for name, tone in (('fish-red', '#ee6f4e'), ('fish-gold', '#f4b44c')):
        p = Picture().paper(cut('40,0! 74,-26 80,-20! 66,0 80,20! 74,26'), light(tone, .3), 2.5, 1.6)
        p.paper(cut('-10,-16! 8,-34 30,-26! 22,-10!'), light(tone, .2), 2, 1.4)
        p.paper(cut('-52,2 -34,-18 4,-20 46,0! 8,20 -34,18'), tone, 3, 2)
        p.flat(cut('-20,-17 4,-19 14,-8 0,0 -18,-6'), '#fff4e2').flat(cut('14,4 34,-4 30,6 16,12'), '#fff4e2')
        p.line([(-24, -9), (-18, 0), (-24, 9)], dark(tone, .18), 2.5)
        p.paper(leaf(-8, 8, 26, 13, 38), light(tone, .3), 1.5, 1)
        eye(p, -37, -3, 3.4).save(f'spring/{name}')
    for name, tone in (('butterfly', '#f6a45c'), ('butterfly-blue', '#8fb4e0')):
        wing = Picture().paper(cut('0,-2! 10,-34 40,-44 46,-20 26,0!'), tone, 2.5, 1.8)
        wing.paper(cut('0,2! 22,2 36,16 24,32 8,22'), light(tone, .3), 2.5, 1.8)
        wing.flat(disc(32, -28, 6, 7), '#fff4e2').flat(disc(22, 17, 4.5), '#fff4e2')
        wing.save(f'spring/{name}-wing', joint=(0, 0))
    Picture().line([(0, -12), (-6, -26), (-10, -30)], INK, 2).line([(0, -12), (6, -26), (10, -30)], INK,
            2).paper(disc(0, 2, 4, 15), '#5a4048', 1.5, 1.2).save('spring/butterfly-body')
    p = Picture()
    for side in (-1, 1): p.paper(leaf(0, -8, 34, 13, -90 + side * 44), '#eaf6f2', 1.5, 1)
    p.paper(disc(0, 0, 17, 12), '#f4c04a', 2, 1.4)
    for x in (-3, 7): p.line([(x, -9), (x, 9)], INK, 4)
    eye(p, -11, -2, 2.4).save('spring/bee')


def make(): hens(), farm(), wild()
