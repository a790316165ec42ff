/*
 * Keeps separate labels for each route, of which Initialize fills one side and blanks the other.
 */
#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"

namespace App
{

// What the three words come to: the answer itself.
class DestinyChoiceMonologueNewWordControl final : public DestinyChoicePart
{
public:
    void Initialize(
        MstDestinyRouteTypeFlags route, const std::string& synthesisKeyword, const std::string& synthesisMessage);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(
            _routeASynthesisKeywords, _routeBSynthesisKeywords, _routeASynthesisMessage, _routeBSynthesisMessage));
    }

    // The keyword goes to a list of labels on each side, the message to a single one.
    std::vector<Handle<Label>> _routeASynthesisKeywords, _routeBSynthesisKeywords;
    Handle<Label> _routeASynthesisMessage, _routeBSynthesisMessage;
};

} // namespace App
