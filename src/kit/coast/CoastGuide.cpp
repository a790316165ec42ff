/*
 * Shows a person with a speech window and steps through their lines by taps. Show keeps the words
 * and goes back to the first line, ShowLine draws the current one, and a tap moves on until the
 * last line, where the touch block stops reacting. Move reads its animations from the same kept
 * words, so it has to come after Show.
 */
#include "kit/coast/CoastGuide.hpp"

#include "art/living/SpineCharaAnimation.hpp"
#include "core/util/StringDefine.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CoastGuide)

void CoastGuide::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_person, _messageWindow, _messageCursor, _charaMessage, _charaName, _charaTouchBlock));
}

void CoastGuide::WhenCreated() { UIUtil::AddListener(_charaTouchBlock, {this, &CoastGuide::OnTapCharaMessage}); }

void CoastGuide::Show(Words words)
{
    // Has to be compared before _words is overwritten; the same person isn't loaded again.
    const bool isSame = words.SpineImageId == _words.SpineImageId;
    _words = std::move(words);
    _currentMessageIndex = 0;
    UIUtil::SetDisplay(_messageWindow, !_words.Lines.empty());
    if (_words.Lines.empty())
    {
        // The picture is cleared here, so the id goes too; otherwise the next Show of the same
        // person would count as unchanged and leave the place empty.
        _words.SpineImageId = 0;
        _person->Clear();
        return;
    }
    if (!isSame)
        _person->ShowSpine(_words.SpineImageId);
    UIUtil::SetText(_charaName, Text(_words.Speaker));
    ShowLine();
}

void CoastGuide::ShowLine()
{
    const bool hasMore = _currentMessageIndex + 1 < _words.Lines.size();
    UIUtil::SetText(_charaMessage,
        Text(StringDefine::ReplaceHeroName(_words.Lines[_currentMessageIndex], GetHeroName(&Hub()->User()))));
    UIUtil::SetDisplay(_messageCursor, hasMore);
    UIUtil::SetButtonInteractable(_charaTouchBlock, hasMore);
}

void CoastGuide::OnTapCharaMessage()
{
    if (_currentMessageIndex + 1 >= _words.Lines.size())
        return;
    ++_currentMessageIndex;
    ShowLine();
}

void CoastGuide::Move()
{
    const auto person = _person->GetPerson();
    if (const auto animation = person ? person->Get<SpineCharaAnimation>() : nullptr)
        animation->Play(_words.BodyAnimationId, _words.FaceAnimationId, false);
}

} // namespace App
