#!/usr/bin/env python3
"""Draws the simplified country flags into assets/resources/Flags.

A flag is a list of layers, each a colour and a shape. A shape tells whether it covers a point; x runs from 0 to 3
rightwards and y from 0 to 2 downwards.
"""
import math
import pathlib
import struct
import zlib

WIDTH, HEIGHT, SAMPLES = 96, 64, 3
RED, WHITE, BLUE, NAVY, SKY = "D8322F", "FFFFFF", "1F55B0", "1B2F6B", "5FB0E5"
GREEN, YELLOW, ORANGE, BLACK, BROWN = "1E8F4E", "FFCE1F", "FF8B2E", "16181C", "8D6A41"


def box(left=0, top=0, right=3, bottom=2):
    return lambda x, y: left <= x < right and top <= y < bottom


def disc(cx, cy, radius):
    return lambda x, y: math.hypot(x - cx, y - cy) < radius


def line(x1, y1, x2, y2, width):
    def covers(x, y):
        share = ((x - x1) * (x2 - x1) + (y - y1) * (y2 - y1)) / ((x2 - x1) ** 2 + (y2 - y1) ** 2)
        share = min(max(share, 0), 1)
        return math.hypot(x - x1 - share * (x2 - x1), y - y1 - share * (y2 - y1)) < width / 2
    return covers


def polygon(*corners):
    edges = list(zip(corners, corners[1:] + corners[:1]))
    return lambda x, y: sum((ay > y) != (by > y) and x < ax + (y - ay) * (bx - ax) / (by - ay)
                            for (ax, ay), (bx, by) in edges) % 2 == 1


def star(cx, cy, radius):
    reach = [radius, radius * 0.4] * 5
    return polygon(*[(cx + r * math.sin(i * math.pi / 5), cy - r * math.cos(i * math.pi / 5))
                     for i, r in enumerate(reach)])


def rows(*colors):
    return [(color, box(top=2 * i / len(colors))) for i, color in enumerate(colors)]


def columns(*colors):
    return [(color, box(left=3 * i / len(colors))) for i, color in enumerate(colors)]


def cross(color, cx, cy, width, right=3, bottom=2):
    return [(color, box(cx - width / 2, 0, cx + width / 2, bottom)),
            (color, box(0, cy - width / 2, right, cy + width / 2))]


def quarter(layers):
    """Shrinks a flag into the upper left quarter."""
    return [(color, lambda x, y, shape=shape: x < 1.5 and y < 1 and shape(2 * x, 2 * y)) for color, shape in layers]


def stars(color, radius, *places):
    return [(color, star(x, y, radius)) for x, y in places]


def maple_leaf():
    half = [(0, .35), (.13, .62), (.24, .56), (.2, .92), (.46, .78), (.42, 1.08), (.5, 1.14), (.22, 1.4), (.03, 1.38),
            (.03, 1.68)]
    return polygon(*[(1.5 + x, y) for x, y in half], *[(1.5 - x, y) for x, y in reversed(half)])


def fork(width):
    return [line(0, 0, 1.25, 1, width), line(0, 2, 1.25, 1, width), line(1.25, 1, 3, 1, width)]


UNION = (rows(NAVY) + [(color, line(0, y, 3, 2 - y, width)) for color, width in ((WHITE, .4), (RED, .14)) for y in (0, 2)]
         + cross(WHITE, 1.5, 1, .64) + cross(RED, 1.5, 1, .38))
SOUTHERN_CROSS = ((2.25, .35), (1.9, .9), (2.6, .8), (2.25, 1.62))
TRIGRAMS = [(BLACK, line(1.5 + sx * (.62 + d), 1 + sy * (.66 + d * .7), 1.5 + sx * (.84 + d), 1 + sy * (.32 + d * .7), .07))
            for sx in (-1, 1) for sy in (-1, 1) for d in (0, .1, .2)]

FLAGS = {
    "xx": rows("3E566A") + [("B4C3CC", disc(1.5, 1, .66)), ("3E566A", disc(1.5, 1, .54)),
                            ("B4C3CC", line(.9, 1, 2.1, 1, .12)), ("B4C3CC", line(1.5, .4, 1.5, 1.6, .12))],
    "ar": rows(SKY, WHITE, SKY) + [(YELLOW, disc(1.5, 1, .24))],
    "au": rows(NAVY) + quarter(UNION) + stars(WHITE, .17, *SOUTHERN_CROSS) + stars(WHITE, .3, (.75, 1.52)),
    "br": rows(GREEN) + [(YELLOW, polygon((.25, 1), (1.5, .2), (2.75, 1), (1.5, 1.8))), (NAVY, disc(1.5, 1, .48)),
                         (WHITE, line(1.08, .88, 1.92, 1.1, .09))],
    "ca": columns(RED, WHITE, WHITE, RED) + [(RED, maple_leaf())],
    "ch": rows(RED) + [(WHITE, box(1.3, .38, 1.7, 1.62)), (WHITE, box(.88, .8, 2.12, 1.2))],
    "cl": rows(WHITE, RED) + [(BLUE, box(0, 0, 1, 1))] + stars(WHITE, .28, (.5, .52)),
    "cn": rows(RED) + stars(YELLOW, .32, (.5, .52)) + stars(YELLOW, .11, (1, .2), (1.2, .4), (1.2, .7), (1, .9)),
    "cz": rows(WHITE, RED) + [(BLUE, polygon((0, 0), (1.5, 1), (0, 2)))],
    "de": rows(BLACK, RED, YELLOW),
    "eg": rows(RED, WHITE, BLACK) + [("C09300", polygon((1.3, .76), (1.7, .76), (1.62, 1.26), (1.38, 1.26)))],
    "es": rows(RED, YELLOW, YELLOW, RED) + [(RED, box(.7, .76, 1.06, 1.24))],
    "fi": rows(WHITE) + cross(BLUE, 1.08, 1, .52),
    "fr": columns(NAVY, WHITE, RED),
    "gb": UNION,
    "gr": rows(*[BLUE, WHITE] * 4, BLUE) + [(BLUE, box(0, 0, 1.11, 1.11))] + cross(WHITE, .555, .555, .22, 1.11, 1.11),
    "hu": rows(RED, WHITE, GREEN),
    "id": rows(RED, WHITE),
    "ie": columns(GREEN, WHITE, ORANGE),
    "in": rows(ORANGE, WHITE, GREEN) + [(NAVY, disc(1.5, 1, .28)), (WHITE, disc(1.5, 1, .21)), (NAVY, disc(1.5, 1, .09))],
    "it": columns(GREEN, WHITE, RED),
    "jp": rows(WHITE) + [(RED, disc(1.5, 1, .6))],
    "ke": rows(BLACK, GREEN) + [(WHITE, box(0, .6, 3, 1.4)), (RED, box(0, .7, 3, 1.3)),
                                (BLACK, polygon((1.5, .3), (1.8, 1), (1.5, 1.7), (1.2, 1))),
                                (RED, polygon((1.5, .3), (1.68, 1), (1.5, 1.7), (1.32, 1))), (WHITE, disc(1.5, 1, .08))],
    "kr": rows(WHITE) + TRIGRAMS + [(BLUE, disc(1.5, 1, .5)), (RED, lambda x, y: y < 1 and disc(1.5, 1, .5)(x, y)),
                                    (RED, disc(1.25, 1, .25)), (BLUE, disc(1.75, 1, .25))],
    "kz": rows("1FB0CB") + [(YELLOW, disc(1.6, .85, .36)), (YELLOW, line(1.05, 1.2, 1.6, 1.45, .13)),
                            (YELLOW, line(2.15, 1.2, 1.6, 1.45, .13)), (YELLOW, box(.16, .1, .34, 1.9))],
    "ma": rows(RED) + [(GREEN, star(1.5, 1.04, .6)), (RED, star(1.5, 1.04, .26))],
    "mx": columns(GREEN, WHITE, RED) + [(GREEN, disc(1.5, 1.06, .29)), (WHITE, disc(1.5, .98, .29)), (BROWN, disc(1.5, .96, .2))],
    "nl": rows(RED, WHITE, BLUE),
    "no": rows(RED) + cross(WHITE, 1.08, 1, .52) + cross(NAVY, 1.08, 1, .26),
    "nz": rows(NAVY) + quarter(UNION) + stars(WHITE, .23, *SOUTHERN_CROSS) + stars(RED, .14, *SOUTHERN_CROSS),
    "ph": rows(BLUE, RED) + [(WHITE, polygon((0, 0), (1.5, 1), (0, 2))), (YELLOW, disc(.52, 1, .26))],
    "pl": rows(WHITE, RED),
    "pt": columns(GREEN, GREEN, RED, RED, RED) + [(YELLOW, disc(1.2, 1, .46)), (RED, box(.98, .74, 1.42, 1.26)),
                                                  (WHITE, box(1.08, .84, 1.32, 1.16))],
    "ro": columns(NAVY, YELLOW, RED),
    "ru": rows(WHITE, BLUE, RED),
    "se": rows(BLUE) + cross(YELLOW, 1.08, 1, .4),
    "tr": rows(RED) + [(WHITE, disc(1.05, 1, .52)), (RED, disc(1.19, 1, .42))] + stars(WHITE, .26, (1.7, 1)),
    "ua": rows(BLUE, YELLOW),
    "us": rows(*[RED, WHITE] * 6, RED) + [(NAVY, box(0, 0, 1.3, 1.08))]
          + [(WHITE, disc(.17 + .24 * x, .18 + .24 * y, .05)) for x in range(5) for y in range(4)],
    "vn": rows(RED) + stars(YELLOW, .62, (1.5, 1.04)),
    "za": rows(RED, NAVY) + [(WHITE, arm) for arm in fork(.66)] + [(GREEN, arm) for arm in fork(.4)]
          + [(YELLOW, polygon((0, .26), (.93, 1), (0, 1.74))), (BLACK, polygon((0, .42), (.73, 1), (0, 1.58)))],
}


def pixel(layers, column, row):
    offsets = [(i + .5) / SAMPLES for i in range(SAMPLES)]
    points = [((column + dx) * 3 / WIDTH, (row + dy) * 2 / HEIGHT) for dx in offsets for dy in offsets]
    colors = [bytes.fromhex(next(color for color, covers in reversed(layers) if covers(x, y))) for x, y in points]
    return bytes(sum(channel) // len(colors) for channel in zip(*colors))


def png(layers):
    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    lines = b"".join(b"\0" + b"".join(pixel(layers, x, y) for x in range(WIDTH)) for y in range(HEIGHT))
    return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", WIDTH, HEIGHT, 8, 2, 0, 0, 0))
            + chunk(b"IDAT", zlib.compress(lines, 9)) + chunk(b"IEND", b""))


if __name__ == "__main__":
    folder = pathlib.Path(__file__).resolve().parent.parent / "assets/resources/Flags"
    for code, layers in FLAGS.items():
        (folder / f"{code}.png").write_bytes(png(layers))
