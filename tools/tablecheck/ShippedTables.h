// The design tables as shipped, for all tests of a program.
#pragma once

#include "sharedlogic/tables/Definitions.h"

#include <fstream>
#include <sstream>

inline String ReadShippedText(const std::string& path) {
    std::ifstream file("assets/" + path);
    if (!file) throw Error("No assets/" + path + " beside the tests");
    std::stringstream text;
    text << file.rdbuf();
    return String(text.str());
}

inline Ref<Definitions> ReadShippedDefinitions() {
    Map<String, String> pages;
    for (std::string_view page : Definitions::PageNames())
        pages.Set(String(page), ReadShippedText("tables/" + std::string(page) + ".json"));
    auto read = New<Definitions>();
    read->ReadPages(pages);
    return read;
}

inline Ref<Definitions> ShippedDefinitions() {
    static Ref<Definitions> definitions = ReadShippedDefinitions();
    return definitions;
}
