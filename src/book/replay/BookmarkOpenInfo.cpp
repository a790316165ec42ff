/*
 * Shows the state of one tide of a town as one of three icons, and remembers that state so that
 * the owner can find the tide to animate.
 */
#include "book/replay/BookmarkOpenInfo.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BookmarkOpenInfo)

void BookmarkOpenInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_labelText, _bookmarkIcon));
    fields.BindOptional(NAMED(_unlockAnimation));
}

void BookmarkOpenInfo::Initialize(const CalcBookmark::CalcResult* result, ListType type)
{
    // Must stay in the order of ListType, whose value is the index here: Another is 1 and reads
    // the second field.
    static constexpr MapStatusEnum CalcBookmark::CalcResult::* Kinds[] = {
        &CalcBookmark::CalcResult::Origin, &CalcBookmark::CalcResult::Another, &CalcBookmark::CalcResult::Sin};
    _currentState = result ? result->*Kinds[size_t(type)] : MapStatusEnum::Lock;
    UIUtil::SetText(
        _labelText, type == ListType::Origin ? Text("Origin") : Text(Message::Get(MstMessageTypeEnum::QuestionMark)));

    // Index into _bookmarkIcon: Clear gives 0, Unlock 1, and other states fall to 2, the shut
    // icon.
    const size_t shown = _currentState == MapStatusEnum::Clear ? 0 : _currentState == MapStatusEnum::Unlock ? 1 : 2;
    for (size_t i = 0; i < _bookmarkIcon.size(); ++i)
        UIUtil::SetDisplay(_bookmarkIcon[i], i == shown);
}

void BookmarkOpenInfo::PlayUnlockAnimation() { UIUtil::Restart(_unlockAnimation, "Default"); }

} // namespace App
