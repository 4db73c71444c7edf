#!/usr/bin/env python3
"""Takes the pictures of a map, see docs/maps.md, of all screens, and those of the README.

scripts/photograph.py 3 FILE            its plan with all points, and views from its start, both bases and its middle;
                                        needs ImageMagick
scripts/photograph.py 3 FILE X,Y,Z PITCH,YAW    one view
scripts/photograph.py 3                 its picture for the page of maps
scripts/photograph.py sheet             docs/maps.jpg, of all maps; needs ImageMagick
scripts/photograph.py screens           docs/screens.jpg, of every page and window; needs ImageMagick and what ./test builds
scripts/photograph.py readme FOLDER     moments of a battle, and the hangar, as FOLDER/NUMBER.jpg and docs/hangar.jpg;
                                        the best moment becomes docs/battle.jpg; needs ImageMagick
"""
import math
import os
import re
import shutil
import subprocess
import sys
import tempfile
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
EYE_HEIGHT, OVERLOOK_HEIGHT = 2.1, 22
LENS = "Camera fieldOfView=42 far=1500"


def numbers(text):
    return [float(number) for number in text.split(",")]


def joined(values):
    return ",".join(f"{value:g}" for value in values)


class Map:
    def __init__(self, number):
        self.number = number
        self.scene = (ROOT / f"assets/scenes/scnb_Marrowgate_{number}.scene").read_text()
        world = (ROOT / f"assets/resources/Maps/Marrowgate_{number}.scene").read_text()
        self.start = re.search(r"cameraInitialPlace (.*)", world)[1]

    def points(self, parent, team=None):
        """The places of the points below an uppermost object."""
        rows = re.search(rf"(?m)^{parent}.*\n((?: .*\n)+)", self.scene)[1]
        if team is not None:
            rows = re.split(r"(?m)^  \d\n", rows)[team + 1]
        return [numbers(place) for place in re.findall(r"at=(\S+)", rows)]

    def shoot(self, rows, size, file):
        with tempfile.TemporaryDirectory() as folder:
            scene = Path(folder) / "photograph.scene"
            scene.write_text(f"world: Maps/Marrowgate_{self.number}\n" + "\n".join(rows) + "\n")
            subprocess.run([ROOT / "build/release/client", "--fast", "--data", folder, "--size", size, "--scene", scene,
                            "--screenshot", file], check=True)

    def view(self, place, size, file):
        self.shoot([f"camera {place}: {LENS}"], size, file)

    def plan(self, with_points, file):
        """From above the field, with a dot for each point."""
        field = re.search(r"(?m)^field.*", self.scene)[0]
        middle = numbers((re.search(r" at=(\S+):", field) or [0, "0,0,0"])[1])
        width, depth = numbers(re.search(r"area=(\S+)", field)[1])
        half = max(depth / 2, width / 2 * 1080 / 800) + 4
        unit = 1920 / 800  # of the interface, which is at least 1920 wide, in a pixel
        rows = [f"plan at={middle[0]},60,{middle[2]} rotation=90,0,0: Camera orthographicSize={half} far=1500",
                "canvas: Canvas"]
        kinds = {"own": self.points("SpawnPoints_T", 0), "enemy": self.points("SpawnPoints_T", 1),
                 "ink": self.points("SpawnPoints_D", 0), "gold": self.points("BonusPoints")}
        for color, places in kinds.items() if with_points else ():
            for x, _, z in places:
                at = joined([(x - middle[0]) * 540 / half * unit, (z - middle[2]) * 540 / half * unit])
                rows.append(f"  dot at={at} size={12 * unit},{12 * unit}: Sprite image=fill color={color}")
        self.shoot(rows, "800x1080", file)

    def survey(self, file, with_points=True):
        """The plan, and four views beside it."""
        places = [self.start, *(above(self.points("SpawnPoints_T", team)[0]) for team in (0, 1)),
                  f"at=0,{EYE_HEIGHT},0 rotation=0,8,0"]
        with tempfile.TemporaryDirectory() as folder:
            plan, beside = f"{folder}/plan.png", f"{folder}/beside.png"
            self.plan(with_points, plan)
            views = [f"{folder}/{index}.png" for index in range(len(places))]
            for place, view in zip(places, views):
                self.view(place, "1112x1072", view)
            subprocess.run(["montage", *views, "-tile", "2x", "-geometry", "556x536+2+2", "-background",
                            "black", "-depth", "8", beside], check=True)
            subprocess.run(["convert", plan, beside, "+append", file], check=True)


def above(point):
    """A camera over the point that looks across the roofs towards the origin."""
    x, y, z = point
    return f"at={joined([x, y + OVERLOOK_HEIGHT, z])} rotation=19,{math.degrees(math.atan2(-x, -z)):g},0"


def make_sheet():
    with tempfile.TemporaryDirectory() as folder:
        scenes = (ROOT / "assets/scenes").glob("scnb_Marrowgate_*.scene")
        files = {number: f"{folder}/{number}.png" for number in sorted(int(s.stem.split("_")[-1]) for s in scenes)}
        for number, file in files.items():
            Map(number).survey(file, with_points=False)
        subprocess.run(["montage", *files.values(), "-tile", "2x", "-geometry", "1120x630+6+6", "-background",
                        "#0F1A22", "-quality", "80", ROOT / "docs/maps.jpg"], check=True)


def make_sheet_of_screens():
    """The tests that read all screens take the pictures, in the order in which a player meets them."""
    tests = ("HangarScreens.AtTheStart*", "LessonScreens.*", "HangarLessons.*", "HangarScreens.AreReadable",
             "HangarScreens.OverAllOthers*", "BattleScreens.*", "HangarScreens.AfterABattle*")
    with tempfile.TemporaryDirectory() as folder:
        for test in tests:
            test += "/English" if test.startswith("HangarScreens") else ""
            subprocess.run([ROOT / "build/release/all_tests", f"--gtest_filter={test}"], check=True, cwd=ROOT,
                           env=os.environ | {"SCREENS": folder}, stdout=subprocess.DEVNULL)
        files = sorted(Path(folder).glob("*.png"), key=lambda file: file.stat().st_mtime_ns)
        subprocess.run(["montage", *files, "-tile", "8x", "-geometry", "384x216+3+3", "-background", "#0F1A22",
                        "-quality", "72", ROOT / "docs/screens.jpg"], check=True)


def clicks(buttons):
    return [word for button in buttons for word in ("--click", button)]


def photograph_for_readme(folder):
    """A Commando in his best clothes, whom a bot's brain then plays in a battle at the mill."""
    dressing = ("btnShopWindow", "btnVehicle_8", "btnBuy", "btnBack", "btnPattern", "btnBodykit_7", "btnRent", "btnBack",
                "btnWeapon", "btnBodykit_6", "btnRent", "btnBack")
    to_battle = ("btnToBattle", "scnb_Marrowgate_5", "scnb_Marrowgate_5", "Consumable_1", "Consumable_2", "Consumable_7",
                 "btnToBattle")
    steps = ["--until", "menu", *clicks(dressing), "--wait", "3", "--screenshot", f"{folder}/hangar.png",
             *clicks(to_battle), "--until", "battle", "--auto-play", "--until", "fight"]
    for number in range(1, 201):
        steps += ["--wait", "0.4", "--screenshot", f"{folder}/{number:03}.png"]
    with tempfile.TemporaryDirectory() as data:
        settings = Path(data) / "wealth.json"
        settings.write_text('{"server": {"newProfile": {"NickName": "Juniper", "Gold": 1250, "Silver": 164000}}}')
        subprocess.run([ROOT / "build/release/client", "--headless", "--fast", "--data", data, "--settings",
                        ROOT / "assets/server/veteran.json", "--settings", settings, *steps], check=True,
                       stdout=subprocess.DEVNULL)
    subprocess.run(["mogrify", "-format", "jpg", "-quality", "85", *Path(folder).glob("*.png")], check=True)
    shutil.move(f"{folder}/hangar.jpg", ROOT / "docs/hangar.jpg")


def main(what=None, file=None, at=None, angles="0,0"):
    if what == "sheet":
        make_sheet()
    elif what == "screens":
        make_sheet_of_screens()
    elif what == "readme" and file:
        photograph_for_readme(Path(file).resolve())
    elif what is None or not what.isdigit():
        sys.exit(__doc__)
    elif at:
        Map(what).view(f"at={at} rotation={angles},0", "1280x720", file)
    elif file:
        Map(what).survey(file)
    else:
        picture = ROOT / f"assets/resources/Maps/Map_Selection_scnb_Marrowgate_{what}.png"
        Map(what).view(Map(what).start, "1074x600", picture)


if __name__ == "__main__":
    main(*sys.argv[1:])
