/*
 * Shows one person of a rescue and what became of them. Setup fills the row and clears the marks;
 * Rescued marks it during a run, and SetRescueResult shows how it ended. The success animation
 * doesn't start there but in EachFrame, once it can be seen.
 */
#include "kit/rescue/DungeonRescueeListItem.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonRescueeListItem)

void DungeonRescueeListItem::Bind(SceneFields& fields)
{
    // Only the character icon is required; layouts may leave out the parts that follow.
    fields.Bind(NAMED(_styleIcon));
    fields.BindOptional(NAMED(_objTag, _objName, _objFriend, _objRescued, _objSuccess, _objFail, _textUserName,
        _textUserNameSuccess, _textUserNameFail, _textPoint, _animSuccess, _imgTag, _tagSprites, _tintUnearned));
}

void DungeonRescueeListItem::Setup(Setting setting)
{
    _setting = std::move(setting);
    UIUtil::SetDisplay(this, true);
    for (const auto& mark : {_objRescued, _objSuccess, _objFail})
        UIUtil::SetDisplay(mark, false);
    UIUtil::SetDisplay(_objFriend, _setting.IsFriend);
    UIUtil::SetDisplay(_objTag, !_setting.IsSimple);
    UIUtil::SetDisplay(_objName, !_setting.IsSimple);
    for (const auto& name : {_textUserName, _textUserNameSuccess, _textUserNameFail})
        UIUtil::SetText(name, _setting.Username);
    UIUtil::SetText(_textPoint, Message::Get(MstMessageTypeEnum::RankingScoreRescue, {_setting.Point}));
    // Clamped to the pictures there are: with 3 of them, index 5 takes the last and -1 the first.
    // The list mustn't be empty, as the upper bound would then be -1, below the lower one.
    if (_imgTag && !_tagSprites.empty())
        _imgTag->Picture = _tagSprites[size_t(std::clamp<int64_t>(_setting.Index, 0, std::ssize(_tagSprites) - 1))];
    _styleIcon->InitializeByStyleId(GetSceneObject(), _setting.StyleId);
}

void DungeonRescueeListItem::Rescued()
{
    UIUtil::SetDisplay(_objRescued, true);
    UIUtil::SetDisplay(_imgTag, false);
}

void DungeonRescueeListItem::SetRescueResult(bool success)
{
    UIUtil::SetDisplay(_objSuccess, success);
    UIUtil::SetDisplay(_objFail, !success);
    if (!success)
        UIUtil::SetColor(_textPoint, _tintUnearned);
    // Only noted, as the row may still be hidden at this point. A failure also drops a success
    // that was waiting.
    _waitsForSuccess = success;
}

void DungeonRescueeListItem::EachFrame()
{
    if (!_waitsForSuccess || !UIUtil::IsDisplayHierarchy(_animSuccess))
        return;
    // Cleared before playing, so that the animation starts once and not again in each frame.
    _waitsForSuccess = false;
    UIUtil::PlaySafe(_animSuccess, "Default");
    UIUtil::PlaySafeQueued(_animSuccess, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

} // namespace App
