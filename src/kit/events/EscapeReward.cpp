/*
 * Lists what the grades of a cave bring and marks those the player already has. EscapeReward
 * filters the grades, hides itself if none remain, and has its Rows fill an EscapeRewardInfo for
 * each grade left.
 */
#include "kit/events/EscapeReward.hpp"

#include "core/Message.hpp"
#include "kit/events/EscapeClockText.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeRewardInfo)
HOVRA_COMPONENT(EscapeReward)

using Rank = MstEscapeClearRankTypeEnum; // the smaller number is the better one

void EscapeRewardInfo::Initialize(const EscapeGrade& grade, bool isGet)
{
    _rankIcon->Initialize(grade.Rank, false);
    // B shows a caption for the first clear in place of a time. Others show theirs: 125 seconds
    // become 2'05"000.
    UIUtil::SetText(_timeText,
        grade.Rank == Rank::Brank ? Message::Get(MstMessageTypeEnum::FirstClearReward)
                                  : GetEscapeClockText(int64_t(grade.Time) * 1000));
    for (size_t i = 0; i < _itemIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_itemIcons[i], i < grade.Items.size());
        if (i < grade.Items.size())
            _itemIcons[i]->Initialize(grade.Items[i], true, isGet);
    }
}

void EscapeReward::Initialize(const std::vector<EscapeGrade>& rewards, Rank clearRank)
{
    auto shown = rewards;
    std::erase_if(shown, [](const EscapeGrade& grade) { return grade.Rank == Rank::None || grade.Items.empty(); });
    GetSceneObject()->SetActive(!shown.empty());
    // A better rank includes the lower ones: a best of A marks the rows of A and B, not S.
    _rankRewardInfo.Show(_rewardInfo, _rewardRoot, shown, [clearRank](EscapeRewardInfo* row, const EscapeGrade& grade)
        { row->Initialize(grade, clearRank != Rank::None && grade.Rank >= clearRank); });
}

} // namespace App
