#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"

namespace App
{

// One of the words that stand for an answer: worn, as the town has it, and whole, as the player has written it.
class DestinyChoiceDestinyWordControl final : public DestinyChoicePart
{
public:
    static constexpr int32_t GoodLevel = 3, BadLevel = 1;

    void Initialize(MstDestinyRouteTypeFlags route, int64_t keywordId); // -1: not known

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_badKeywordTexts, _routeAKeywordTexts, _routeBKeywordTexts));
    }

    std::vector<Handle<Label>> _badKeywordTexts, _routeAKeywordTexts, _routeBKeywordTexts;
};

} // namespace App
