/*
 * Registers the component whose methods, all inline, unlock mini games.
 */
#include "puzzles/framework/unlock_puzzle.h"

#include "engine/names/register.h"

REGISTER(Puzzle::UnlockPuzzle)
