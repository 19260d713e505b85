#pragma once
#include <doctest/doctest.h>
#include <ostream>
#include "pch_game.h"
#ifdef __clang__
#include "tests/support/screens.h"
#endif
