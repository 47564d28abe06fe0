// A logged error fails the test during which it is logged. A test that provokes one says so first:
//
//     ExpectError("no scene");
#pragma once

#include <string_view>

void ExpectError(std::string_view part); // for the rest of this test, errors that hold this text are welcome
