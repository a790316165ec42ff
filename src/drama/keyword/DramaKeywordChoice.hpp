#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/Callback.hpp"

namespace App
{

// The player remembers a word.
class DramaKeywordChoice final : public DramaPart
{
public:
    struct KeywordParameter
    {
        int64_t Id = 0;
        int32_t Level = 0;
        std::string Description;
        DramaCommandChoices::ItemType ItemType{}; // None: a blank

        bool HasKeyword() const { return Level >= 1 && ItemType != DramaCommandChoices::ItemType::None; }
    };

    // Answers None when nothing can be remembered.
    Routine Show(std::vector<KeywordParameter> /*keywords*/, Callback<void(DramaCommandChoices::ItemType)> onChosen)
    {
        onChosen(DramaCommandChoices::ItemType::None);
        return {};
    }
};

} // namespace App
