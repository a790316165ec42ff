/*
 * Shows a style's plate, a line of text and its row of stars for a given target rarity. Initialize
 * does all the filling, and taps on the status button are passed on to the owner through
 * OnTapStatus.
 */
#include "growth/stars/RarityBreakParamInfo.hpp"

#include "core/Message.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakParamInfo)

void RarityBreakParamInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_plate, _paramInfoText, _rarityBreakResultStars, _paramStatusButton));
}

void RarityBreakParamInfo::WhenCreated()
{
    UIUtil::AddListener(_paramStatusButton, {this, [this] { OnTapStatus(); }});
}

void RarityBreakParamInfo::Initialize(int64_t styleId, int64_t targetRarityId)
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return;
    _plate->Initialize(styleId);
    const int64_t most = GetMaxRarity(style, master);
    const bool isComplete = GetStyleRarityId(styleId) == most;
    UIUtil::SetText(_paramInfoText,
        isComplete ? Message::Get(MstMessageTypeEnum::CheckStyleList)
                   : Message::Get(MstMessageTypeEnum::RarityBreakParam, {targetRarityId}));
    // Index of the star that pulses. With target 4 it is 3: stars 0 to 2 are on and star 3 loops.
    // For a complete style with target and maximum 5 it is 5, which the loop never reaches, so all
    // five are simply on.
    const int64_t lit = isComplete ? targetRarityId : targetRarityId - 1;
    for (int64_t i = 0; i < int64_t(_rarityBreakResultStars.size()); ++i)
    {
        const auto& star = _rarityBreakResultStars[size_t(i)];
        // Stars beyond the style's maximum are hidden and not animated.
        UIUtil::SetDisplay(star, i < most);
        if (i >= most)
            continue;
        if (i == lit)
            star->PlayWillUpLoop();
        else
            Run(i < lit ? star->PlayInOn(false) : star->PlayInOff(false));
    }
}

} // namespace App
