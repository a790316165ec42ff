/*
 * Shows a ranking place in one of several looks, or a season class instead of the number. Setup
 * turns the rank into a DispMode and uses that as an index into the number objects, so at most one
 * of them is visible.
 */
#include "kit/events/RankingNumber.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "ui/quads/QelUIVertexColorText.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingNumber)

namespace
{

constexpr Colour GoldAbove = Colour::Of(0xFFFBBE), GoldBelow = Colour::Of(0xA97626);

void SetGold(QelUIVertexColorText* gradient, bool isOn)
{
    gradient->SetEnabled(isOn);
    gradient->ColorTopLeft = gradient->ColorTopRight = GoldAbove;
    gradient->ColorBottomLeft = gradient->ColorBottomRight = GoldBelow;
}

} // namespace

RankingNumber::DispMode RankingNumber::GetDispMode(int64_t rank)
{
    using enum DispMode;
    // 0 and negative ranks mean that there is no place.
    if (rank < 1)
        return Outside;
    // Rank 1 becomes value 0, which is First, and rank 3 becomes Third; this relies on these three
    // leading the enum in that order.
    if (rank <= 3)
        return DispMode(rank - 1);
    // 99 is still High, 100 and 9999 are Middle, 10000 is Low.
    return rank < 100 ? High : rank < 10000 ? Middle : Low;
}

void RankingNumber::Setup(int64_t rank, MstSeasonChallengeRankTypeEnum rankType, MstEventTypeEnum eventType)
{
    const bool isSeason = eventType == MstEventTypeEnum::SeasonChallenge;
    // A class replaces the number altogether: every number object is hidden below, even if the
    // rank is valid.
    const bool hasClass = isSeason && rankType != MstSeasonChallengeRankTypeEnum::None;
    UIUtil::SetDisplay(_rankType, hasClass);
    if (hasClass)
        _rankType->Setup(rankType);
    for (size_t i = 0; i < _objNumbers.size(); ++i)
    {
        // The order of _objNumbers has to match the enum. If the scene has no object at that
        // index, nothing is shown.
        const bool isShown = !hasClass && i == size_t(GetDispMode(rank));
        UIUtil::SetDisplay(_objNumbers[i], isShown);
        if (!isShown)
            continue;
        // Without a place the label keeps the text it has in the scene.
        if (const auto label = _objNumbers[i]->GetInChildren<Label>(); label && rank > 0)
            UIUtil::SetText(label, Message::Get(MstMessageTypeEnum::RankingNum, {StringExtensions::WithComma(rank)}));
        // Switched off explicitly outside a season, because the same object may have been gold
        // before.
        if (const auto gradient = _objNumbers[i]->GetInChildren<QelUIVertexColorText>())
            SetGold(gradient, isSeason);
    }
}

} // namespace App
