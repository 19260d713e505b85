#pragma once
#include <doctest/doctest.h>
#include <ostream>
#include "pch.h"
