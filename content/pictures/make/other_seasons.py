"""Summer, autumn and winter: enough of each to see the year turn."""
import math, random
from paper import *
from spring_houses import house
from spring_land import hill, meadow, mountains, sky
from spring_plants import blossom, branch, trunk


def crown(p, tones, mark, lobes=((-104, -294, 92, 70), (102, -300, 98, 76), (-26, -360, 120, 92), (62, -344, 78, 58),
                                 (-44, -274, 74, 50), (30, -266, 66, 42))):
    for i, (x, y, rx, ry) in enumerate(lobes):
        tone, dice = tones[i % len(tones)], random.Random(i)
        p.paper(puff(x, y, rx, ry, 11, .11, 60 + i), tone, 7, 2.4, .05)
        p.flat(puff(x - rx * .14, y - ry * .2, rx * .7, ry * .62, 9, .12, 90 + i), light(tone, .2))
        for _ in range(8):
            a, r = dice.uniform(0, 6.3), dice.random()**.5 * .78
            mark(p, x + rx * r * math.cos(a), y + ry * r * math.sin(a), dice)
    return p


def summer():
    sky('summer', '#8fcbd8', '#b4dfdc', '#dcefd8')
    mountains('summer/mountains', '#6fb3ad', 310, 380, 10, 31, '#e4f3dc')
    jade = ('#4f9d7a', '#5fae84', '#3f8c70')
    hill('summer/hill', '#5fb48a', 46, 15, 24, jade, ('#7fc496', ), '#c9e69a', '#2f7d6c')
    meadow('summer/meadow', '#6cba6a', 44, '#2f8a62', ('#fff6e4', '#f7a9bd', '#ffe08a'))
    crown(trunk('#6f5346'), ('#2f8468', '#3d9672', '#57ad7e', '#6dbd88'), lambda p, x, y,
          d: p.flat(leaf(x, y, 15, 8, d.uniform(-160, -20), 0), '#a5d99a', .8)).save('summer/tree', foot=True)

    def leaves(p, x, y, dice):
        for angle in (-150, -90, -30):
            p.paper(leaf(x, y, dice.uniform(34, 46), 20, angle + dice.uniform(-20, 20)),
                    dice.choice(('#3d9672', '#57ad7e', '#86c986')), 2.5, 1.4)
    branch('summer', '#6f5346', leaves)

    def vines(p):
        for x in (-228, -212, 206, 224):
            p.line([(x, -200), (x + 8, -140), (x, -70)], '#4f9d5f', 4)
            for k in range(7):
                p.paper(leaf(x + 4, -190 + k * 18, 24, 14, 30 if k % 2 else 150), ('#5fae74', '#86c986')[k % 2], 2, 1.2)
    house('summer/house', '#3f7480', extra=vines)
    p = Picture()
    for x, high, lean, r in ((-62, 130, -24, 58), (58, 104, 26, 50), (6, 76, 0, 44)):
        p.line([(x * .3, 4), (x * .6, -high * .5), (x + lean * .2, -high)], '#4f9468', 6)
        p.paper(cut([(x - r, -high - 4), (x - r * .5, -high - r * .4), (x, -high - r * .26, 1),
                     (x + r * .5, -high - r * .42), (x + r, -high - 4), (x, -high + r * .3)]), '#5fb183', 4, 2.2)
        for k in (-.6, -.2, .2, .6): p.line([(x, -high - r * .2), (x + k * r, -high + 3 - abs(k) * 4)], '#9ad3a4', 2.4)
    p.line([(0, 4), (10, -90), (0, -166)], '#4f9468', 6)
    for angle, length, k in ((-172, 50, .2), (-8, 50, .2), (-145, 62, .1), (-35, 62, .1), (-118, 70, 0), (-62, 70, 0),
                             (-90, 72, 0)):
        p.paper(leaf(0, -158, length, 31, angle, 0), dark('#f58fae', k * .6), 2.5, 1.6)
    p.paper(leaf(0, -154, 46, 28, -122, 0), '#fbc3d2', 2, 1.4).paper(leaf(0, -154, 46, 28, -58, 0), '#fcd0da', 2, 1.4)
    p.save('summer/lotus', foot=True)
    p = Picture()
    for a in (-60, -30, 205, 235): p.paper(leaf(0, 0, 54, 14, a, 0), '#d7f0f0', 2, 1.2)
    p.line([(0, 0), (6, 30), (14, 56)], '#2f6f9a', 6).paper(disc(0, -3, 8, 11), '#3f87b5', 2, 1.4)
    p.flat(disc(-6, -12, 5), '#d9503f').flat(disc(6, -12, 5), '#d9503f').save('summer/dragonfly')


def fall():
    sky('fall', '#f6dfb8', '#fbd3a0', '#f9bd8a')
    mountains('fall/mountains', '#d3a184', 300, 400, 9, 37, '#fdeacb')
    warm = ('#d9793f', '#e6a04a', '#c8603a', '#e9b85c')
    hill('fall/hill', '#dc9a55', 46, 25, 26, warm, ('#b3503a', ), '#f6d88a', '#a8583a')
    meadow('fall/meadow', '#dfb75f', 47, '#b97a3c', ('#e8793f', '#c8553a', '#fff0c4'))
    crown(trunk('#6b4a3f'), ('#c9573a', '#dd7640', '#ea9549', '#f0ae58'), lambda p, x, y,
          d: p.paper(disc(x, y, 11, 10), '#f26b2f', 2, 1.6).flat(leaf(x - 6, y - 9, 12, 6, 0),
          '#7f8a4a') if d.random() < .4 else p.flat(leaf(x, y, 16, 9, d.uniform(0, 180), 0), '#f9d07a',
          .9)).save('fall/tree', foot=True)

    def persimmon(p, x, y, dice):
        p.paper(leaf(x, y, dice.uniform(36, 48), 24, dice.uniform(-160, -20)),
                dice.choice(('#c9573a', '#dd7640', '#f0ae58')), 2.5, 1.4)
        if dice.random() < .5: p.paper(disc(x, y + 12, 18, 16), '#f26b2f', 2.5, 1.8).flat(leaf(x - 9, y, 18, 8, 0), '#7f8a4a')
    branch('fall', '#6b4a3f', persimmon)

    def harvest(p):
        for x in (-226, -206, 206, 226):
            p.line([(x, -196), (x, -96)], '#b98a45', 3)
            for k in range(6):
                p.paper(disc(x + (k % 2) * 6 - 3, -176 + k * 16, 9, 8), '#f07a35' if abs(x) > 210 else '#f4c04a', 2,
                        1.4)
    house('fall/house', '#8a4f42', extra=harvest)
    p = Picture()
    for x, w, tone in ((58, 44, '#e0803c'), (-20, 66, '#ee8f42')):
        for k in (-.62, .62, -.32, .32, 0):
            p.paper(disc(x + k * w, -w * .62, w * .42, w * .62), light(tone, .22 * (1 - abs(k))), 2.5, 1.8)
        p.paper(cut([(x - 6, -w * 1.18, 1), (x - 2, -w * 1.45, 1), (x + 11, -w * 1.5, 1), (x + 7, -w * 1.18, 1)]),
                '#7f8a4a', 2, 1.4)
    p.paper(leaf(16, -86, 50, 28, -20), '#9aa552', 3, 1.8).save('fall/pumpkins', foot=True)
    for i, (angle, tone) in enumerate(((-30, '#e8793f'), (40, '#f0b04a')), 1):
        maple = cut('-24,0! -8,-8 -10,-24! 2,-12 18,-20! 14,-4 28,0! 14,4 18,20! 2,12 -10,24! -8,8')
        Picture().paper(maple.turn(angle), tone, 2.5, 1.4).save(f'fall/leaf-{i}')


def winter():
    sky('winter', '#46548a', '#6473a6', '#949fc8')
    mountains('winter/mountains', '#8492bf', 320, 380, 10, 41, '#e9ecf6')
    hill('winter/hill', '#dfe5f2', 46, 35, 24, ('#7f90b5', '#93a3c6', '#e6ebf6'), ('#d4564a', ), '#ffffff', '#9fadd0')
    meadow('winter/meadow', '#eef2f9', 49, '#aebbd9', ('#ffffff', '#d5deef', '#ffffff'))
    p = trunk('#574a5c')
    for line in ([(-104, -262), (-140, -300), (-150, -340)], [(-34, -292), (-60, -340), (-52, -380)],
                 [(-20, -250), (20, -310), (30, -370)], [(100, -292), (130, -340), (170, -356)],
                 [(60, -264), (76, -320), (70, -360)]):
        p.line(line, '#574a5c', 8)
    for outline in ('-132,-262! -100,-262 -64,-230! -70,-246 -112,-278', '30,-236! 84,-282 138,-302! 120,-314 70,-290',
                    '-46,-300! -36,-286 -24,-290! -34,-312'):
        p.paper(cut(outline), '#fbfdff', 2, 1)
    dice = random.Random(7)
    for x, y in ((-150, -340), (-140, -302), (-118, -272), (-60, -342), (-52, -382), (-44, -306), (22, -312),
                 (30, -372), (70, -360), (76, -318), (100, -296), (132, -338), (170, -356), (140, -300), (-80, -238),
                 (52, -256)):
        blossom(p, x, y, dice.uniform(14, 21), dice.choice(('#e0524a', '#ee7168', '#d3424a')), '#ffd98a',
                dice.uniform(0, 6), 2.5)
    p.save('winter/tree', foot=True)
    branch('winter', '#574a5c', lambda p, x, y, dice:
           blossom(p, x, y, dice.uniform(15, 22), dice.choice(('#e0524a', '#ee7168', '#d3424a')), '#ffd98a',
                   dice.uniform(0, 6), 2.5))

    def snow(p):
        p.paper(cut([(-198, -394, 1), (0, -400), (198, -394, 1), (226, -330), (268, -268, 1), (236, -262), (200, -286),
                     (160, -256), (112, -290), (60, -262), (10, -292), (-44, -258), (-92, -288), (-146, -254),
                     (-196, -284), (-238, -260), (-268, -268, 1), (-226, -330)]), '#f6f9fe', 6, 2.4)
        p.flat(cut('-150,-372! 0,-378 120,-372! 60,-352 -60,-350'), '#ffffff')
        p.paper(cut('-284,8! -270,-32 -190,-40 -120,-30! -110,8!'), '#fbfdff', 3, 2)
        p.paper(cut('116,8! 126,-28 200,-42 272,-32 286,8!'), '#fbfdff', 3, 2)
    house('winter/house', '#4a5478', extra=snow)
    p = Picture().paper(disc(0, -46, 62, 54), '#f6f9fe', 5, 2.4).flat(disc(14, -36, 44, 40), '#dde5f3')
    p.flat(disc(-4, -46, 50, 44), '#f6f9fe').paper(disc(0, -124, 42, 40), '#fbfdff', 5, 2.4)
    p.line([(-56, -66), (-92, -96), (-104, -92)], '#7a5142', 5).line([(56, -66), (94, -88), (104, -106)], '#7a5142', 5)
    p.paper(cut('-40,-100! 0,-88 40,-100! 42,-84! 0,-72 -42,-84!'), '#dd4436', 3, 1.8)
    p.paper(cut('16,-84! 34,-86! 40,-42! 22,-40!'), '#dd4436', 3, 1.8)
    for x in (-15, 13): p.flat(disc(x, -130, 4.4, 5.4), '#3f3a4f')
    for x in (-25, 23): p.flat(disc(x, -118, 7, 5), '#f4a9a0', .8)
    p.paper(cut('-4,-124! 30,-116! -4,-114!'), '#f08a3e', 2, 1.2)
    p.line([(-12, -108), (-2, -104), (8, -108)], '#3f3a4f', 2.8)
    for y in (-60, -40): p.flat(disc(-2, y, 4.6), '#3f3a4f')
    p.paper(cut('-44,-148! -30,-176 0,-190 30,-176 44,-148! 0,-140'), '#dd4436', 4, 2)
    p.paper(disc(0, -190, 11), '#fbfdff', 2, 1.6).line([(-42, -148), (0, -141), (42, -148)], '#fbfdff', 9)
    p.save('winter/snowman', foot=True)


def make(): summer(), fall(), winter()
