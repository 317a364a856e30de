"""
Adds pins to assets/icons/icons.json:  python3 art/icons/add.py NAME GLYPH "TONES" [NAME GLYPH "TONES" ...]

GLYPH is a name of game-icons.net; its paths come from the npm package @iconify-json/game-icons (npm install it anywhere and let
GAME_ICONS say where its icons.json lies). TONES colour the pieces of the icon, from the largest to the smallest; the last one goes on.
The island of "tour3" lost its horizon: two lines that looked like planks.
"""
import json
import os
import re
import sys

PINS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "icons", "icons.json")


def path_of(glyph, source):
    return " ".join(re.findall(r' d="([^"]+)"', source["icons"][glyph]["body"]))


if __name__ == "__main__":
    with open(os.environ.get("GAME_ICONS", "node_modules/@iconify-json/game-icons/icons.json")) as file:
        source = json.load(file)
    with open(PINS) as file:
        pins = json.load(file)
    wanted = sys.argv[1:]
    for name, glyph, tones in zip(wanted[::3], wanted[1::3], wanted[2::3]):
        if glyph not in source["icons"]:
            print("there is no glyph", glyph)
            continue
        pins[name] = {"glyph": glyph, "tones": tones, "path": path_of(glyph, source)}
    with open(PINS, "w") as file:
        file.write("{\n" + ",\n".join(f"  {json.dumps(name)}: {json.dumps(pin)}" for name, pin in pins.items()) + "\n}\n")
    print(len(pins), "pins")
