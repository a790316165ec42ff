#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"

namespace App
{

// One of the three words that come together.
class DestinyChoiceMonologueWordControl final : public DestinyChoicePart
{
public:
    static constexpr int32_t GoodLevel = 3, NormalLevel = 3;

    void Initialize(MstDestinyRouteTypeFlags route, int64_t keywordId); // -1: not known

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_normalKeywordTexts, _routeAKeywordTexts, _routeBKeywordTexts));
    }

    std::vector<Handle<Label>> _normalKeywordTexts, _routeAKeywordTexts, _routeBKeywordTexts;
};

} // namespace App
