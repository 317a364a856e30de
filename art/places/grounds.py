"""Builds all places: the outdoor ground, the indoor arena, the lobby and the stage where opponents meet.

    python3 art/places/grounds.py [stadium arena lobby versus things fans]
"""
import importlib
import sys

if __name__ == "__main__":
    for name in sys.argv[1:] or ["stadium", "arena", "lobby", "versus", "things", "fans"]:
        importlib.import_module(name).build()
