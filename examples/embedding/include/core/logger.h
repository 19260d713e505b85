/// The application's own logger.
#pragma once
#include <iostream>
#include <string_view>

inline void Log(std::string_view line) { std::cout << line << '\n'; }
