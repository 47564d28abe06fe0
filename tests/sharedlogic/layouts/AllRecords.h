// Every record and every command, so that tests can walk them all.
#pragma once

#include "base/Record.h"

struct CommandIdRow {
    const record::Type* type; // of Ref<Record>, as in AllRecords
    uint32_t id;
};

std::vector<const record::Type*> AllRecords();
std::vector<CommandIdRow> AllCommands();
