/*
 * Plays one of two timelines with its text over the page. SetUp comes first, as it chooses the
 * director and the message; WaitForPlayAnimation then shows the object, plays that director to its
 * end and hides the object again.
 */
#include "book/words/KeywordCutInComplete.hpp"

#include "core/Message.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordCutInComplete)

void KeywordCutInComplete::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_levelMaxDirector, _completeDirector, _textLastWord, _textGrowUp));
}

void KeywordCutInComplete::SetUp(InitType type)
{
    // One flag picks both the director and the message, so the two cannot disagree.
    const bool isComplete = type == InitType::Complete;
    _director = isComplete ? _completeDirector : _levelMaxDirector;
    UIUtil::SetText(_textLastWord,
        Text(Message::Get(
            isComplete ? MstMessageTypeEnum::KeywordCompleteMessage : MstMessageTypeEnum::KeywordLevelMaxMessage)));
    UIUtil::SetText(_textGrowUp, Text(Message::Get(MstMessageTypeEnum::KeywordLevelGrowMessage)));
}

Routine KeywordCutInComplete::WaitForPlayAnimation()
{
    UIUtil::SetDisplay(this, true);
    if (!_director)
        co_return;
    _director->Restart();
    co_yield Director::WaitForFinished(_director);
    UIUtil::SetDisplay(this, false);
}

} // namespace App
