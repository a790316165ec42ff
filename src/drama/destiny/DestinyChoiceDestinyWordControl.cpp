/*
 * Writes one keyword in two forms: the text of level 3 goes to the labels of its own route, those
 * of the other route are emptied, and the text of level 1 goes to the bad labels for either route.
 */
#include "drama/destiny/DestinyChoiceDestinyWordControl.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceDestinyWordControl)

void DestinyChoiceDestinyWordControl::Initialize(MstDestinyRouteTypeFlags route, int64_t keywordId)
{
    const bool isA = route == MstDestinyRouteTypeFlags::A;
    const std::string word = DestinyChoiceText::GetWord(keywordId, GoodLevel);
    DestinyChoiceText::Set(_routeAKeywordTexts, isA ? word : "");
    DestinyChoiceText::Set(_routeBKeywordTexts, isA ? "" : word);
    DestinyChoiceText::Set(_badKeywordTexts, DestinyChoiceText::GetWord(keywordId, BadLevel));
}

} // namespace App
