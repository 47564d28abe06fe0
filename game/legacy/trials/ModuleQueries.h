// What a module of the player state can be asked: its own public methods that are neither virtual nor commands. C++
// keeps no such list, so it is read from the module's header; a game that runs away from its sources finds none.
#pragma once

#include "base/List.h"
#include "base/String.h"

List<String> ModuleQueries(std::string_view module); // names, in the header's order
