"""A judge for the paper theatre, and his three answers."""
from paper import *
from spring_houses import WOOD, RED

GOLD, NIGHT, SKIN = '#f2c14e', '#2f4a5c', '#f3c9a0'


def judge():
    p = Picture()  # up to his neck, which stands at (0, -196)
    for side in (-1, 1):  # wide sleeves, folded before him
        p.paper(cut([(side * 40, -190), (side * 118, -140), (side * 136, -66, 1), (side * 40, -60, 1)]), RED, 4, 2)
        p.paper(cut([(side * 140, -80, 1), (side * 96, -66, 1), (side * 100, -40, 1), (side * 138, -52, 1)]), '#fff4e2', 3, 1.6)
    p.paper(cut('-62,-186 0,-206 62,-186 84,-40! -84,-40!'), RED, 5, 2.4)
    p.paper(box(-36, -158, 72, 72, 5), NIGHT, 3, 1.8)  # the crane of his office
    p.flat(disc(12, -106, 13), GOLD).flat(cut('-24,-142 -2,-132 20,-146! 10,-118 -8,-112'), '#fff4e2')
    p.flat(disc(-22, -141, 5), RED)
    p.paper(cut('-30,-200! 0,-176! 30,-200! 20,-208 -20,-208'), '#fff4e2', 2, 1.4)
    p.paper(box(-186, -66, 372, 20, 5), dark(WOOD, .05), 5, 2.4)  # his desk
    p.paper(box(-170, -48, 340, 58, 2), WOOD, 3, 2).flat(box(-156, -40, 312, 42, 3), NIGHT)
    for i in range(7): p.paper(disc((i - 3) * 44, -20, 11), (GOLD, '#79b8a4')[i % 2], 2, 1.2)
    p.paper(box(-150, -84, 42, 18, 3), dark(WOOD, .3), 3, 1.6)  # what he raps with
    for x, tilt in ((112, -8), (124, 2), (136, 12)): p.paper(box(-3, -52, 6, 52, 2).turn(tilt).move(x, -74), '#e6c78c', 1.5, 1)
    p.paper(box(102, -92, 44, 28, 5), '#79b8a4', 3, 1.8)
    p.save('theatre/judge', foot=True)

    p = Picture()
    for side in (-1, 1):  # the wings of his hat
        p.line([(side * 38, -80), (side * 70, -84)], '#2c2a3c', 7)
        p.paper(cut([(side * 62, -86), (side * 100, -96), (side * 118, -80), (side * 98, -70)]), '#2c2a3c', 3, 1.6)
    p.paper(cut('-46,-70 -50,-34 -30,4 0,16 30,4 50,-34 46,-70'), SKIN, 4, 2)
    p.paper(cut('-50,-60! 50,-60! 44,-88 30,-94 26,-122 0,-130 -26,-122 -30,-94 -44,-88'), '#2c2a3c', 4, 2)
    p.paper(disc(0, -84, 10), GOLD, 2, 1.4).flat(disc(0, -84, 4), RED)
    for side in (-1, 1):
        p.line([(side * 9, -42), (side * 20, -49), (side * 33, -46)], '#2c2a3c', 5)
        p.flat(disc(side * 20, -32, 4.4, 5), '#2c2030').flat(disc(side * 32, -16, 8, 6), '#f08a6a', .6)
    p.paper(cut('-34,-4! -16,-12 0,-8 16,-12 34,-4! 24,36 0,66! -24,36'), '#3a3548', 3, 1.6)
    p.flat(cut('-9,-1 0,3 9,-1 0,9'), RED).save('theatre/judge-head', joint=(0, 8))


def answers():
    for name, tone in (('yes', '#7fb56a'), ('perhaps', '#f2b84c'), ('no', '#e0664f')):
        p = Picture().paper(box(-6, -120, 12, 124, 3), WOOD, 3, 1.6).paper(disc(0, -156, 52), tone, 5, 2.4)
        p.flat(disc(0, -156, 41), light(tone, .75))
        if name == 'yes': p.line([(-22, -156), (-7, -138), (24, -176)], dark(tone, .25), 12)
        if name == 'perhaps':
            p.line([(-24, -152), (-12, -164), (0, -156), (12, -148), (24, -160)], dark(tone, .3), 12)
        if name == 'no':
            for side in (-1, 1): p.line([(-18, -156 - side * 18), (18, -156 + side * 18)], dark(tone, .15), 12)
        p.save(f'theatre/answer-{name}', foot=True)


def make(): judge(), answers()
