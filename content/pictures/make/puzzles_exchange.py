"""Autumn's fruit, and the crow who has the last persimmon."""
from paper import *


def apple():
    p = Picture().line([(2, -34), (8, -66)], '#7a4a34', 7).paper(leaf(8, -54, 46, 24, -24), '#7db055', 3, 1.6)
    p.paper(cut('0,-40! 34,-54 64,-30 60,20 30,58 0,50! -30,58 -60,20 -64,-30 -34,-54'), '#d9463c', 5, 2)
    p.flat(disc(-30, -18, 12, 18), '#f08a78').save('items/F_Apple')


def hawthorn():
    p = Picture().line([(0, -66), (-28, 10)], '#7a4a34', 5).line([(0, -66), (30, 4)], '#7a4a34', 5).paper(leaf(0, -64, 52, 26, -18), '#7db055', 3, 1.6)
    for x, y in ((-30, 24), (32, 18), (2, 44)): p.paper(disc(x, y, 26), '#b92c34', 4, 1.8).flat(disc(x - 8, y - 9, 6, 5), '#e98a84').flat(disc(x + 7, y + 12, 4), '#7d1f28')
    p.save('items/F_Hawthron')


def pomegranate():
    p = Picture().paper(cut('-20,-76! -10,-52 0,-74! 10,-52 20,-76! 18,-40 -18,-40'), '#c4553f', 3, 1.6)
    p.paper(disc(0, 8, 60, 56), '#d9694a', 5, 2).flat(cut('14,-26! 44,-6 40,30 12,44! 24,8'), '#8e2434')
    for x, y in ((24, -8), (34, 8), (28, 24), (22, 8)): p.flat(disc(x, y, 6.5), '#ef6f7c')
    p.flat(disc(-30, -10, 10, 16), '#f0a184').save('items/F_Shiliu')


def persimmon():
    p = Picture().paper(disc(0, 12, 66, 52), '#ee8430', 5, 2).flat(disc(-34, 2, 11, 15), '#f8b573')
    for turn in (0, 60, 120, 180, 240, 300): p.paper(leaf(0, -30, 34, 19, turn, 0), '#7b9a4c', 2, 1.2)
    p.line([(0, -30), (4, -56)], '#7a4a34', 7).save('items/F_Shizi')


def crow():
    p = Picture().line([(-14, 92), (-14, 128)], '#7a5a48', 7).line([(16, 92), (16, 128)], '#7a5a48', 7)
    p.paper(leaf(48, 60, 150, 46, 32), '#39405c', 4, 2)
    p.paper(cut('-60,-70! -20,-96 24,-80 40,-40 76,20 60,84 0,104 -50,80 -62,20'), '#454d6e', 6, 2.2)
    p.paper(leaf(4, 6, 128, 62, 42), '#333a55', 4, 2)
    p.paper(cut('-52,-66! -112,-44 -56,-34!'), '#e9a23f', 3, 1.6)
    p.flat(disc(-30, -58, 12), '#fff6e0').flat(disc(-33, -57, 6), '#2a2a3a').save('exchange/crow')


def make(): apple(), hawthorn(), pomegranate(), persimmon(), crow()
