#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// Recipes are the text files from which models and sounds are built. Each line is a step:
//
//     verb word name=value name=1,2,3      # comment
//         1.5 2 $width/2                   rows of numbers belong to the step above them
//
// Numbers may be sums over + - * / ( ) < > and $names. "let name=value" sets a name for the lines below it, and
// "if=" drops a step when its value is 0. Mistakes are reported as "file:line: reason", like those of a compiler.
namespace art {

using Names = std::map<std::string, std::string>;

struct RecipeError : std::runtime_error {
    RecipeError(const std::string& file, int line, const std::string& reason)
        : std::runtime_error(file + ":" + std::to_string(line) + ": " + reason) {}
};

class Step {
public:
    std::string file;
    int line = 0;
    std::string verb;
    std::vector<std::string> words;
    Names values;
    std::vector<std::vector<double>> rows;

    bool Has(const std::string& name) const;
    bool Word(const std::string& word) const;
    std::string Text(const std::string& name, const std::string& fallback = {}) const;
    double Number(const std::string& name, double fallback) const;
    std::vector<double> Numbers(const std::string& name, size_t count, std::vector<double> fallback) const;
    std::string FirstWord() const; // refuses a step without one

    // Refuses whatever nobody asked for: a misspelt name must not pass in silence.
    void CheckAllRead() const;
    [[noreturn]] void Fail(const std::string& reason) const;

private:
    mutable std::set<std::string> _read;
};

std::vector<Step> ReadRecipe(const std::filesystem::path& path, Names names = {});

} // namespace art
