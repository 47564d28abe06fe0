// Collects text for one category and writes it to a file of its own: Logs/CATEGORY/CATEGORY_240131_120000.txt.
#pragma once

#include "base/String.h"

class CategoryLogFile {
public:
    explicit CategoryLogFile(String category) : _logCategory(std::move(category)) {}
    void WriteLine(const String& text) { _data.append(text.View()).append("\n"); }
    void Dump();

private:
    String _logCategory;
    std::string _data;
};
