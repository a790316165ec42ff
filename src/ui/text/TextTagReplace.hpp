#pragma once
#include "core/App.hpp"

#include <string>
#include <utility>
#include <vector>

namespace App
{

// Texts name fonts and their looks by short tags, "<font=Talk>": these become the paths that the design data give.
class TextTagReplace
{
public:
    std::string Replace(std::string message); // unknown names stay as they are

private:
    void Setup();

    bool _setupFinished = false;
    std::vector<std::pair<std::string, std::string>> _tags; // in the order of the tables
};

} // namespace App
