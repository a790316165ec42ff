/*
 * Runs a label's number from _from to _to along a curve, a step each frame. Play winds the time
 * back, has Set work out the start anew and shows it; EachFrame then moves the number until the
 * time is up and hands over to Stop.
 */
#include "ui/text/QelUITextCountUp.hpp"

#include "base/Format.hpp"
#include "engine/Clock.hpp"
#include "ui/text/QelUITextAnimation.hpp"

#include <algorithm>
#include <charconv>

namespace App
{

HOVRA_COMPONENT(QelUITextCountUp)

void QelUITextCountUp::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_playOnEnable, _unscaledTime, _withComma, _duration, _fromType, _curve, _from, _to));
}

void QelUITextCountUp::WhenEnabled()
{
    if (_playOnEnable)
        Play();
}

void QelUITextCountUp::Set(int64_t to, bool withComma)
{
    _to = to;
    _withComma = withComma;
    SetAnimationTextCount();
    _from = 0;
    if (_fromType == FromType::Zero || !_text)
        return;
    std::string shown = _text->Text;
    std::erase(shown, ',');
    int64_t number = 0;
    // The start is the number shown only if the whole text is one: "1,234" gives 1234, while "12
    // pt", an empty label or a number too big for int64_t leaves 0.
    const auto [end, error] = std::from_chars(shown.data(), shown.data() + shown.size(), number);
    if (error == std::errc() && end == shown.data() + shown.size())
        _from = number;
}

// A label whose letters move is timed for the number at the end.
void QelUITextCountUp::SetAnimationTextCount()
{
    // Commas count as characters too: 1234567 takes nine with them and seven without, so _to and
    // _withComma must both be set before this.
    if (const auto animation = Get<QelUITextAnimation>())
        animation->OverrideCharacterCount = int(ToString(_to).size());
}

void QelUITextCountUp::ForceSet(int64_t from, int64_t to, bool withComma)
{
    _from = from;
    _to = to;
    _withComma = withComma;
    SetAnimationTextCount();
}

void QelUITextCountUp::Play()
{
    _time = 0;
    Set(_to, _withComma);
    SetText(_from);
    _playing = true;
    OnStart();
}

void QelUITextCountUp::Stop()
{
    _time = _duration;
    // The target itself, free of the float rounding in EachFrame and of whatever value the curve
    // ends on.
    SetText(_to);
    _playing = false;
    OnEnd();
}

void QelUITextCountUp::EachFrame()
{
    if (!_playing || _duration <= 0)
        return;
    _time += _unscaledTime ? Clock::RealDeltaTime() : Clock::DeltaTime();
    if (_time >= _duration)
        return Stop();
    SetText(_from + int64_t(_curve(_time / _duration) * float(_to - _from)));
}

std::string QelUITextCountUp::ToString(int64_t value) const
{
    return _withComma ? Format("{0:#,##0}", {value}) : std::to_string(value);
}

void QelUITextCountUp::SetText(int64_t value)
{
    if (_text)
        _text->Text = ToString(value);
}

} // namespace App
