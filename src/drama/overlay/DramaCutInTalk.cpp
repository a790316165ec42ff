/*
 * Speaks a panel's message. Setup stores the command's text, voice and timing and empties the
 * labels; Show then starts the voice, lets the lines appear in turn and waits for the voice to
 * end. A tween drives each line through SetShare, which works on the one label held in _appearing,
 * so two lines can't appear at the same time.
 */
#include "drama/overlay/DramaCutInTalk.hpp"

#include "core/util/StringExtensions.hpp"
#include "drama/player/DramaSystem.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaCutInTalk)

void DramaCutInTalk::Setup(const DramaCommandCutIn& command)
{
    // Negative times from the command count as 0.
    _fadeDuration = std::max(0.0f, command.FadeDuration);
    _lineInterval = std::max(0.0f, command.LineInterval);
    _resolver.emplace();
    _resolver->SetHeroName(DramaManager::Instance()->GetHeroName());
    _resolver->SetMessage(command.TalkMessage, false);
    _voiceCueName = command.VoiceCueName;
    if (_singleLineText)
        _messageColor = _singleLineText->Tint;
    for (const auto& label : _multiLineTexts)
        UIUtil::SetText(label, Text::Empty());
    UIUtil::SetText(_singleLineText, Text::Empty());
}

Routine DramaCutInTalk::Show(bool forceSkip)
{
    if (!_resolver)
        co_return;
    const Handle<DramaSystem> drama = DramaSystem::Instance();
    // A muted line still appears with its fades and intervals; only the voice is left out.
    const bool isMute = forceSkip || _voiceCueName.empty() || drama->GetSetting()->IsFastForward;
    const auto voice = isMute ? nullptr : drama->PlayVoiceDrama(_voiceCueName);
    const std::vector<std::string> lines = StringExtensions::SplitLines(_resolver->Message());
    // A message "A" goes to the single label, while "A" and "B" on two lines go to the first two
    // of _multiLineTexts. A third line isn't shown.
    const auto labels = lines.size() > 1 ? _multiLineTexts : std::vector{_singleLineText};
    for (size_t i = 0; i < std::min({lines.size(), labels.size(), size_t(2)}); ++i)
    {
        if (!labels[i])
            continue;
        co_yield ShowMessage(labels[i], lines[i]);
        co_yield Seconds{_lineInterval};
    }
    while (voice && voice->Status() == PlayStatus::Playing)
        co_yield Frame{};
}

Routine DramaCutInTalk::ShowMessage(Handle<Label> text, std::string line)
{
    // A tween left from an earlier line would go on calling SetShare and so move the new label.
    if (_tween)
        _tween->Kill();
    _appearing = text;
    // The label's present place is where the line will end, so it has to be read before
    // SetShare(0) lowers it.
    _appearingPlace = text->GetTransform()->LocalPosition();
    SetShare(0);
    UIUtil::SetText(text, Text(line));
    _tween = Tween::Go(0.0f, 1.0f, _fadeDuration, {this, &DramaCutInTalk::SetShare});
    while (_tween)
        co_yield Frame{};
}

void DramaCutInTalk::SetShare(float share)
{
    // With an offset of 20, a share of 0.25 gives a quarter of the opacity and a place 15 below
    // the final one.
    _appearing->Tint = _messageColor.WithAlpha(_messageColor.A * share);
    _appearing->GetTransform()->SetLocalPosition(_appearingPlace - Vector3{0, _offsetDistance * (1 - share), 0});
}

} // namespace App
