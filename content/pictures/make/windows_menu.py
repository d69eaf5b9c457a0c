"""The main menu: tags on a red thread, and a window for each season with a small land behind it."""
import math
from paper import *

PAPER, THREAD = '#fff4de', '#c8442f'


def tags():
    p = Picture()
    for x in (-1, 1): p.line([(0, -170), (x * 7, -104), (x * 3, -76)], THREAD, 4)
    p.paper(cut('-62,-96! 62,-96! 86,-66! 86,110! 70,124! -70,124! -86,110! -86,-66!'), PAPER, 7, 2.4)
    p.flat(cut('-58,-91! 58,-91! 81,-63! 81,107.5! 68,118.5! -68,118.5! -81,107.5! -81,-63!'), '#efcfa4')
    p.flat(cut('-57,-88.5! 57,-88.5! 78.5,-62! 78.5,106.5! 67,116! -67,116! -78.5,106.5! -78.5,-62!'), PAPER)
    p.paper(disc(0, -74, 11), '#e5b98f', 0, 1.6).flat(disc(.6, -73, 7), '#7b4a3c')
    for x in (-1, 1): p.line([(x * 3, -76), (x * 5, -92)], THREAD, 4)
    p.save('menu/tag', view=(-100, -150, 100, 140))
    points = [(x, 26 * math.cos(x / 1300 * math.pi / 2)) for x in range(-1200, 1201, 150)]
    Picture().line([(x, y + 4) for x, y in points], SHADOW, 6, .16).line(points, THREAD, 6).save(
        'menu/thread', view=(-1200, -10, 1200, 50))


def ridge(y, height, steps, seed):
    """A rolling edge down to the window's foot."""
    line = [(-150 + i * 300 / steps, y - height * (.5 + .5 * math.sin(seed + i * 2.1))) for i in range(steps + 1)]
    return cut([(-160, 190, 1), (*line[0], 1), *line[1:-1], (*line[-1], 1), (160, 190, 1)])


def window(season, sky, sun, far, near, meadow, frame, things):
    p = Picture().flat(box(-150, -180, 300, 360), sky[0]).paper(ridge(-40, 26, 4, 1), sky[1], 5, 1.4, .05, -.4)
    p.paper(disc(52, -84, 44), light(sun, .35), 3, 1.4, .04).paper(disc(52, -84, 30), sun, 2, 1.4, .04)
    for y, height, seed, tone in ((10, 70, 2.4, far), (44, 34, .4, near), (78, 16, 3.1, meadow)):
        p.paper(ridge(y, height, 5, seed), tone, 6, 2, .06, -.6)
    for name, x, y, size in things: p.add(drawn[name], x, y, size)
    p.paper(ridge(142, 10, 6, 1.2), light(meadow, .16), 6, 2, .06, -.6)
    # The frame: one sheet with the window cut out, and its bars.
    for shape in (box(-170, -200, 340, 52), box(-170, 146, 340, 60), box(-170, -200, 42, 400), box(128, -200, 42, 400)):
        p.shadow(shape, 6, .05)
    for shape in (box(-170, -200, 340, 52), box(-170, 146, 340, 60), box(-170, -200, 42, 400), box(128, -200, 42, 400)):
        p.flat(shape, frame)
    for x, y, w, h in ((-128, -148, 256, 3), (-128, -148, 3, 294)): p.flat(box(x, y, w, h), dark(frame, .22))
    for x, y, w, h in ((-128, 143, 256, 3), (125, -148, 3, 294)): p.flat(box(x, y, w, h), light(frame, .4))
    for sx in (-1, 1):
        p.line([(sx * 126, -110, 1), (sx * 92, -110, 1), (sx * 92, -148, 1)], frame, 7)
    p.save(f'menu/window-{season}', view=(-150, -170, 150, 170))


def windows():
    window('spring', ('#d5e8e2', '#fbd9c4'), '#f4a184', '#a9cfc4', '#8cc3a4', '#9ccf74', '#e77d78',
           (('spring/house', -48, 116, .3), ('spring/peach-young', 66, 122, .8)))
    window('summer', ('#8fcbd8', '#b4dfdc'), '#ffe08a', '#6fb3ad', '#5fb48a', '#6cba6a', '#3f9684',
           (('summer/house', -48, 114, .3), ('summer/tree', 74, 116, .3), ('summer/lotus', -84, 152, .34)))
    window('fall', ('#f6dfb8', '#fbd3a0'), '#f0803f', '#d3a184', '#dc9a55', '#dfb75f', '#c8603a',
           (('fall/house', -48, 114, .3), ('fall/tree', 74, 116, .3), ('fall/pumpkins', -84, 142, .36)))
    window('winter', ('#46548a', '#6473a6'), '#eef2f9', '#8492bf', '#c3cde2', '#eef2f9', '#4a5a92',
           (('winter/house', -48, 114, .3), ('winter/tree', 74, 116, .3), ('winter/snowman', -88, 140, .28)))


def make(): tags(), windows()
