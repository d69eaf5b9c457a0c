"""Signs on the shelf of what players have made."""
from paper import *

RED = '#6b4238'


def make():
    p = Picture().paper(cut('-30,34! -22,8! 20,-34! 36,-18! -6,24!'), '#e8a23d', 2, 1.6)  # a brush
    p.flat(cut('-30,34! -24,12! -10,26!'), RED).save('works/change', view=(-46, -46, 46, 46))
    p = Picture().paper(cut('-26,-18! 26,-18! 20,38! -20,38!'), '#c98a52', 2, 1.6)  # a basket for what goes
    for x in (-10, 0, 10): p.line([(x, -8), (x * .8, 28)], RED, 4)
    p.paper(box(-34, -30, 68, 12, 4), RED, 1, 1).paper(box(-11, -41, 22, 12, 4), RED, 0, 1).save('works/delete', view=(-46, -46, 46, 46))
    p = Picture().paper(box(-14, 2, 50, 34, 7), '#a9cfe0', 2, 1.6).flat(box(-7, 8, 30, 7, 3), '#e4f3f8')  # the last block goes up again
    p.line([(11, -8), (4, -26), (-14, -30), (-28, -16)], RED, 7).flat(cut('-14,-18! -42,-20! -29,6!'), RED)
    p.save('works/undo', view=(-46, -46, 46, 46))
    p = Picture().paper(cut('-42,0! -20,-24 20,-24 42,0! 20,24 -20,24'), '#fffaf0', 2, 1.6)  # an eye
    p.flat(disc(0, 0, 15), '#7f9a4c').flat(disc(0, 0, 8), RED).flat(disc(-5, -5, 4), '#fffaf0').save('works/look', view=(-46, -46, 46, 46))
