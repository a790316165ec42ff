/*
 * Writes a route's keyword and message to its own labels and empties those of the other route, so
 * nothing from an earlier call stays behind. The message goes through Prepare first, the keyword
 * does not.
 */
#include "drama/destiny/DestinyChoiceMonologueNewWordControl.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMonologueNewWordControl)

void DestinyChoiceMonologueNewWordControl::Initialize(
    MstDestinyRouteTypeFlags route, const std::string& synthesisKeyword, const std::string& synthesisMessage)
{
    // A route other than A counts as B.
    const bool isA = route == MstDestinyRouteTypeFlags::A;
    const std::string message = DestinyChoiceText::Prepare(synthesisMessage);
    DestinyChoiceText::Set(_routeASynthesisKeywords, isA ? synthesisKeyword : "");
    DestinyChoiceText::Set(_routeBSynthesisKeywords, isA ? "" : synthesisKeyword);
    DestinyChoiceText::Set(_routeASynthesisMessage, isA ? message : "");
    DestinyChoiceText::Set(_routeBSynthesisMessage, isA ? "" : message);
}

} // namespace App
