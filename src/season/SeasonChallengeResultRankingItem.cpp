/*
 * Fills one card of the ranking and brings it onto the screen. The card starts hidden; Setup puts
 * in the player's data and may begin to load a picture, and PlayIn or PlayLoop makes it visible.
 * PlayIn ends in PlayLoop, so both ways lead to the same resting clip and the same callback.
 */
#include "season/SeasonChallengeResultRankingItem.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeResultRankingItem)

void SeasonChallengeResultRankingItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim, _imgStyle, _objRoot, _objTag, _objOrderMiddleLow, _objOrderHigh, _textOrderNum,
        _textPlayeName, _iconTitle, _iconContributionRank, _colorContainer));
}

void SeasonChallengeResultRankingItem::WhenCreated()
{
    _textPlayeName->IsRich = false; // what players write is no markup
    UIUtil::SetDisplay(_objRoot, false);
}

void SeasonChallengeResultRankingItem::Setup(const Setting& setting)
{
    _playLoopCallback = setting.PlayLoopCallback;
    UIUtil::SetText(_textPlayeName, setting.PlayerName);
    UIUtil::SetText(_textOrderNum, Message::Get(MstMessageTypeEnum::RankingNum, {setting.OrderNum}));
    UIUtil::SetDisplay(_objTag, setting.IsOwn);
    // With three medals, place 2 shows the medal at index 1 and hides the plain number; place 4
    // shows no medal, just the number.
    UIUtil::SetDisplay(_objOrderMiddleLow, setting.OrderNum > int64_t(_objOrderHigh.size()));
    for (size_t i = 0; i < _objOrderHigh.size(); ++i)
        UIUtil::SetDisplay(_objOrderHigh[i], setting.OrderNum == int64_t(i) + 1);

    _iconContributionRank->Initialize(setting.ContributionRank);
    Colour colour;
    // If the container has no colour for the rank, the label keeps the one it has.
    if (_colorContainer->TryGetColor(GetContributionRankUserNameColorContainerName(setting.ContributionRank), colour))
        UIUtil::SetColor(_textPlayeName, colour);
    _iconTitle->SetTitle(setting.TitleId);
    if (setting.StyleId > 0)
        SpriteManager::SetStyleStrip(_imgStyle, setting.StyleId, 0, _loadInfo);
}

void SeasonChallengeResultRankingItem::PlayIn()
{
    UIUtil::SetDisplay(_objRoot, true);
    // PlayIn returns without waiting for the clip, so a caller can start several cards together.
    Run(ComeIn());
}

Routine SeasonChallengeResultRankingItem::ComeIn()
{
    co_yield UIUtil::WaitForPlayAnimation(_anim, "In");
    PlayLoop();
}

void SeasonChallengeResultRankingItem::PlayLoop()
{
    // exchange returns the old value, so a second call neither fires the callback again nor
    // restarts the clip.
    if (std::exchange(_isLooping, true))
        return;
    UIUtil::SetDisplay(_objRoot, true);
    _playLoopCallback();
    UIUtil::PlaySafe(_anim, "Default");
}

} // namespace App
