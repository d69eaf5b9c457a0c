"""Spring: all that grows, and the stones between. The ground is y = 0."""
import math, random
from paper import *

PINKS = ('#ef93a4', '#f5adb8', '#f9c6cb', '#fcdcdc')


def blossom(p, x, y, r, tone='#fff1ef', heart='#e8798c', turn=0, lift=0):
    for i in range(5):
        a = turn + i * 2 * math.pi / 5
        petal = disc(x + r * .6 * math.cos(a), y + r * .6 * math.sin(a), r * .48)
        p.paper(petal, tone, lift, 0) if lift else p.flat(petal, tone)
    return p.flat(disc(x, y, r * .24), heart)


def branch(season, bark, mark):
    """Frames poems and windows: all seasons have one."""
    p = Picture()
    p.paper(cut('-240,-60! -150,-40 -60,-50 40,-20 150,-26 236,6! 150,-14 40,-6 -60,-32 -150,-16 -240,-26!'),
            bark, 6, 2.4)
    p.line([(-60, -40), (-20, 6), (10, 34)], bark, 8).line([(60, -16), (100, -50), (130, -64)], bark, 7)
    dice = random.Random(4)
    for x, y in ((-170, -44), (-112, -22), (-66, -58), (-20, 4), (12, 38), (36, -24), (100, -52), (134, -70),
                 (150, -16), (208, -6), (232, 8), (-18, -44)): mark(p, x, y, dice)
    p.save(f'{season}/branch')


def crown(sheets, seed, flowers):
    p, dice = Picture(), random.Random(seed)
    for i, (x, y, rx, ry, tone) in enumerate(sheets):
        p.paper(puff(x, y, rx, ry, 11, .11, seed + i), PINKS[tone], 7, 2.4, .05)
        p.flat(puff(x - rx * .14, y - ry * .2, rx * .7, ry * .62, 9, .12, seed + i + 50), light(PINKS[tone], .3))
        for _ in range(flowers):
            a, r = dice.uniform(0, 6.3), dice.random()**.5 * .8
            size = dice.uniform(7, 13)
            blossom(p, x + rx * r * math.cos(a), y + ry * r * math.sin(a), size,
                    dice.choice(('#fff5f0', '#fff5f0', '#ffe3e2')), '#e57a8e', a)
    return p


def trunk(bark):
    """An old fruit tree without its leaves."""
    outline = ('-34,6! -20,-30 -16,-90 -34,-150 -78,-212 -128,-262! -112,-270! -62,-232 -26,-190 -12,-172! -16,-236 '
               '-44,-300! -30,-304! -2,-250 8,-196! 34,-240 88,-286 132,-304! 138,-292! 92,-262 48,-214 26,-150 20,-90 '
               '26,-30 44,6!')
    p = Picture().paper(cut(outline), bark, 6, 2.6)
    return p.flat(cut('6,6! 4,-60 8,-130 40,-206! 26,-150 20,-90 26,-30 44,6!'), dark(bark, .25))


def peach():
    bark = '#7a5142'
    p = trunk(bark)
    for line in ([(-12, -24), (-8, -60), (-12, -96)], [(-22, -140), (-40, -176), (-66, -206)],
                 [(2, -110), (0, -136), (-2, -160)]):
        p.line(line, light(bark, .3), 3, .8)
    p.flat(disc(-2, -76, 7, 9), dark(bark, .4)).flat(disc(-3, -77, 3.5, 5), dark(bark, .1))
    p.save('spring/peach-trunk', foot=True)
    crown([(-104, 16, 92, 70, 0), (102, 10, 98, 76, 1), (-26, -50, 120, 92, 2), (62, -34, 78, 58, 3),
           (-44, 36, 74, 50, 1), (30, 44, 66, 42, 0)], 11, 9).save('spring/peach-crown-1')
    crown([(-70, 10, 82, 60, 1), (66, 14, 76, 58, 0), (0, -30, 96, 74, 2), (-6, 34, 62, 40, 3)], 27,
          10).save('spring/peach-crown-2')
    crown([(-24, 6, 60, 44, 0), (26, -6, 62, 48, 2)], 35, 9).save('spring/peach-crown-3')
    p = Picture()
    p.paper(cut('-8,4! -5,-50 -16,-96! -8,-98! 2,-70 16,-106! 23,-102! 10,-50 11,4!'), bark, 4, 2)
    p.add(crown([(-30, -118, 46, 36, 0), (32, -126, 46, 38, 1), (0, -156, 52, 42, 2)], 41, 6))
    p.save('spring/peach-young', foot=True)
    branch('spring', bark, lambda p, x, y, dice:
           blossom(p, x, y, dice.uniform(17, 26), dice.choice(('#fbc9cf', '#fddcdc', '#f7b0bb')), '#d9607a',
                   dice.uniform(0, 6), 2.5))
    for i, (angle, tone) in enumerate(((-20, '#f9c3ca'), (35, '#fbd9da'), (80, '#f4a3b1')), 1):
        Picture().paper(cut('-13,0! -4,-9 9,-8! 7,0 9,7! -4,8').turn(angle), tone, 2, 1.2).save(f'spring/petal-{i}')


def willow():
    bark = '#7d6148'
    outline = ('-44,6! -24,-40 -26,-130 -6,-220 -34,-300 -96,-356! -82,-366! -24,-326 6,-290! '
               '16,-350 2,-410! 18,-412! 36,-350 34,-292! 70,-330 118,-350! 122,-338! 76,-300 44,-240 '
               '24,-140 30,-50 56,6!')
    p = Picture().paper(cut(outline), bark, 6, 2.6)
    p.flat(cut('10,6! 2,-120 30,-240 44,-240! 24,-140 30,-50 56,6!'), dark(bark, .22))
    p.line([(-14, -40), (-12, -90), (-10, -130)], light(bark, .3), 3)
    p.line([(4, -190), (6, -220), (2, -250)], light(bark, .3), 3)
    p.save('spring/willow-trunk', foot=True)
    for number, (wide, count, seed) in enumerate(((165, 15, 3), (120, 11, 6), (70, 6, 9)), 1):
        p, dice = Picture(), random.Random(seed)
        greens = ('#8cb856', '#a3cb62', '#bddb78', '#d0e68e')
        p.paper(puff(0, 0, wide * .86, 48, 11, .1, seed), greens[0], 5, 2)
        for i in sorted(range(count), key=lambda i: dice.random()):
            x = (i / (count - 1) - .5) * 2 * wide
            long = dice.uniform(170, 300) * (1 - .25 * abs(x / wide)) * (.6 if number == 3 else 1)
            tone, top = dice.choice(greens), -34 * (1 - (x / wide)**2) + 14
            tip, w = (x * 1.16, top + long), dice.uniform(11, 16)
            p.paper(cut([(x * .75 - 5, top - 12), (x * 1.02 - w, top + long * .4), tip + (1, ),
                         (x * 1.06 + w, top + long * .4)]), tone, 4, 1.5, .045)
            for k in range(3, int(long / 13)):
                y = top + k * 13
                xx = x * (.84 + .32 * k * 13 / long)
                side = 1 if k % 2 else -1
                p.flat(leaf(xx, y, 20, 6.5, 90 - side * 42, 0), light(tone, .3) if side < 0 else dark(tone, .07))
        p.save(f'spring/willow-hair-{number}', joint=(0, -20))


def bamboo():
    groves = (((-58, 360, 15), (48, 400, 15), (0, 450, 18), (-26, 300, 12), (80, 280, 11)),
              ((-24, 300, 13), (26, 350, 15), (2, 240, 10)))
    for number, stems in enumerate(groves, 1):
        p, dice = Picture(), random.Random(number * 4)
        for i, (x, high, w) in enumerate(stems):
            tone, lean = ('#7fae5c', '#97c065', '#6c9e58')[i % 3], x * .28
            joints = high // 52
            for k in range(joints):
                a, b = k / joints, (k + 1) / joints
                xa, xb = x + lean * a * a, x + lean * b * b
                half = w / 2 * (1 - .45 * a)
                p.paper(cut([(xa - half, -high * a + 4, 1), (xb - half * .86, -high * b + 2, 1),
                             (xb + half * .86, -high * b + 2, 1), (xa + half, -high * a + 4, 1)]), tone, 3.5, 1.8)
                p.line([(xb - half * .9, -high * b + 2), (xb + half * .9, -high * b + 2)], light(tone, .5), 2.6)
                if k > 1:
                    for _ in range(4):
                        p.paper(leaf(xb, -high * b, dice.uniform(44, 74), 14,
                                     dice.choice((dice.uniform(-10, 50), dice.uniform(130, 190))), .06),
                                     dice.choice(('#a9cf6c', '#8fbe5e', '#6fa556', '#c3dd84')), 2.5, 1.3)
            for a in (-150, -115, -85, -50, -20, 15, 165):
                p.paper(leaf(x + lean, -high, dice.uniform(46, 76), 14, a + dice.uniform(-9, 9), .06),
                        dice.choice(('#b6d877', '#93c162', '#7bb05a')), 2.5, 1.3)
        p.save(f'spring/bamboo-{number}', foot=True)
    p = Picture().paper(cut('-20,4! -17,-30 0,-70! 17,-30 20,4!'), '#a9825a', 3, 2)
    p.paper(cut('-20,4! -19,-22 4,-48! 10,-20 2,4!'), '#c7a374', 2, 1.5)
    p.paper(cut('2,4! 8,-24 17,-34! 21,4!'), '#8d6b4a', 2, 1.5)
    p.save('spring/bamboo-shoot', foot=True)


def low():
    for number, (lobes, tone,
                 dots) in enumerate(((((-52, -34, 46, 38), (48, -38, 52, 42), (0, -58, 56, 50)), '#7fb05c', None),
                                                  (((-34, -26, 38, 30), (30, -32, 42, 36)), '#96c264', None),
                                                  (((-46, -32, 42, 36), (46, -30, 40, 34), (0, -46, 52, 44)),
                                                  '#6fa45a', '#ee7f8f')), 1):
        p, dice = Picture(), random.Random(number)
        for i, (x, y, rx, ry) in enumerate(lobes):
            y -= 13
            green = mix(tone, '#d6e58a', .13 * i)
            p.paper(puff(x, y, rx, ry + 4, 9, .12, i + number * 7), green, 5, 2.2)
            p.flat(puff(x - rx * .15, y - ry * .22, rx * .66, ry * .56, 8, .12, i), light(green, .2))
            for _ in range(7):
                a, r = dice.uniform(0, 6.3), dice.random()**.5 * .75
                if dots:
                    blossom(p, x + rx * r * math.cos(a), y + ry * r * math.sin(a), 9, dots if dice.random() < .6
                            else '#f8a8ac', '#fff0d0', a)
                else:
                    p.flat(leaf(x + rx * r * math.cos(a), y + ry * r * math.sin(a), 12, 6, dice.uniform(-150, -30), 0),
                           dark(green, .09))
        p.save(f'spring/bush-{number}', foot=True)
    for number, (count, high, tones) in enumerate(((7, 62, ('#7db055', '#97c45f', '#b5d873')),
                                                   (9, 96, ('#5d9148', '#74a850', '#92bf5c')),
                                                   (5, 40, ('#a9cf6c', '#c3dd84')),
                                                   (13, 120, ('#4c7f43', '#5d9148', '#74a850'))), 1):
        p, dice = Picture(), random.Random(number * 3)
        for i in range(count):
            side = (i / (count - 1) - .5) * 2
            x, root, long = side * count * 3.4, -3 - 4 * (1 - side * side), high * dice.uniform(.7,
                    1) * (1 - .25 * abs(side))
            tip = x + side * high * .5
            p.paper(cut([(x * .8, 2 + root, 1), (x - 5 + side * 3, -long * .5), (tip, -long, 1),
                         (x + 6 + side * 4, -long * .46)]), dice.choice(tones), 2.5, 1.4)
        p.save(f'spring/grass-{number}', foot=True)

    def stalk(p, x, high, lean=0):
        p.line([(x, 3), (x + lean * .3, -high * .5), (x + lean, -high)], '#6fa14e', 4)
        return p.paper(leaf(x, -4, high * .55, 10, -62), '#8fbe5e', 2, 1.2).paper(leaf(x, -2, high * .5, 10, -124),
                '#7db055', 2, 1.2)
    rape = Picture()
    for x, high, lean in ((-26, 78, -10), (24, 84, 10), (0, 104, 0)):
        stalk(rape, x, high, lean)
        for k, (dx, dy) in enumerate(((0, -14), (-11, -4), (11, -5), (-6, 7), (7, 8), (0, 0))):
            blossom(rape, x + lean + dx, -high + dy, 9, ('#f8cf4f', '#fbdf72')[k % 2], '#d99a35', k, 1.2)
    rape.save('spring/flower-rape', foot=True)
    poppy = Picture()
    for x, high, lean, tone in ((-18, 52, -10, '#f0836f'), (16, 68, 8, '#ee6f63')):
        stalk(poppy, x, high, lean)
        for a in (-160, -20, -125, -55, -90):
            poppy.paper(leaf(x + lean, -high + 8, 28, 17, a, 0), light(tone, .2 if a == -90 else 0), 2, 1.4)
    poppy.save('spring/flower-tulip', foot=True)
    daisy = Picture()
    for x, high, lean in ((-22, 40, -8), (20, 46, 8), (0, 60, 2)):
        stalk(daisy, x, high, lean)
        for i in range(8): daisy.paper(leaf(x + lean, -high, 16, 8, i * 45 + 10, 0), '#fffaf0', 1.2, 0)
        daisy.paper(disc(x + lean, -high, 5.5), '#f5c04f', 1.2, 1)
    daisy.save('spring/flower-daisy', foot=True)
    iris = Picture()
    for x, high, lean in ((-14, 62, -8), (14, 78, 6)):
        stalk(iris, x, high, lean)
        for a, tone in ((-170, '#8a86c9'), (-10, '#8a86c9'), (-120, '#a9a4dd'), (-60, '#a9a4dd'), (90, '#7672ba'),
                        (-90, '#c3bfec')):
            iris.paper(leaf(x + lean, -high, 24, 14, a), tone, 2, 1.3)
        iris.flat(disc(x + lean, -high, 4), '#fbdf72')
    iris.save('spring/flower-iris', foot=True)
    reed = Picture()
    for x, high, lean in ((-30, 150, -20), (-8, 200, -4), (16, 176, 16), (34, 130, 30)):
        reed.paper(cut([(x - 4, 4, 1), (x + lean * .4 - 3, -high * .5), (x + lean, -high, 1),
                        (x + lean * .4 + 5, -high * .5), (x + 5, 4, 1)]), '#86ad5a', 2.5, 1.4)
        reed.paper(leaf(x, 0, high * .74, 11, -90 + lean * 1.6, .1), '#a3c56a', 2.5, 1.4)
        reed.paper(disc(x + lean * .96, -high * .97, 7.5, 24).turn(lean * .5, x + lean, -high), '#9a6a48', 2.5, 2)
    reed.save('spring/reed', foot=True)
    for number, (outline, tone) in enumerate((('-70,6! -62,-34 -28,-62 16,-66 54,-40 74,6!', '#cfc7b4'),
                                              ('-44,6! -38,-22 -8,-40 28,-28 46,6!', '#ddd5c0'),
                                              ('-60,6! -56,-60 -30,-112 6,-120 26,-86 54,-60 66,6!', '#bdb6a8')), 1):
        shape = cut(outline)
        left, top, right, bottom = shape.box()
        p = Picture().paper(shape, tone, 5, 2.6).flat(shape.scale(.68, .64).move(right * .27, 0), dark(tone, .12))
        p.flat(cut([(left * .5, top * .62), (left * .1, top * .84), (right * .25, top * .7), (0, top * .6)]),
               light(tone, .5))
        p.paper(puff(left * .55, -1, 24, 12, 6, .1, number), '#9cc466', 2, 1.4)
        p.save(f'spring/rock-{number}', foot=True)
    p, dice = Picture(), random.Random(17)  # a whole field in flower, seen from afar
    for row, tone in enumerate(('#e9c444', '#f3d14f', '#f9dd66')):
        y, wide = -92 + row * 27, 330 + row * 34
        top = [(-wide + i * wide / 12, y - (15 if i % 2 else 3) - 14 * math.cos((i / 12 - 1) * 1.4) + dice.uniform(-3,
                3)) for i in range(25)]
        p.paper(cut([(-wide - 8, y + 34, 1)] + top + [(wide + 8, y + 34, 1)]), tone, 4, 2, .05, -.3)
        p.flat(cut([(-wide - 4, y + 34, 1), (-wide * .5, y + 21), (0, y + 17), (wide * .5, y + 21),
                    (wide + 4, y + 34, 1)]), '#a9bf4e')
        for _ in range(60):
            t = dice.uniform(-.94, .94)
            p.flat(disc(t * wide, y - 4 - 12 * math.cos(t * 1.4) + dice.uniform(0, 20), 4.5, 3.6),
                   dice.choice(('#fff0a0', '#d9ab34', '#fbe588')))
    p.save('spring/rape-field', foot=True)
    front, dice = Picture(), random.Random(12)
    for i in range(150):
        x, high, lean = i * 2000 / 150, dice.uniform(46, 128), dice.uniform(-30, 30)
        tone = dice.choice(('#3f7040', '#4c7f43', '#5a8f49', '#6a9d4e'))
        for shift in (-2000, 0, 2000):
            if -60 < x + shift < 2060:
                front.paper(cut([(x + shift - 9, 6, 1), (x + shift + lean * .3 - 6, -high * .6),
                                 (x + shift + lean, -high, 1), (x + shift + lean * .3 + 7, -high * .5),
                                 (x + shift + 10, 6, 1)]), tone, 3, 1.6, .05)
    front.save('spring/grass-front', view=(0, -134, 2001, 0))


def make(): peach(), willow(), bamboo(), low()
