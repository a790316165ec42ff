#include "ui/text/QelUITextAnimation.hpp"

#include "core/util/PerlinNoise.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QelUITextAnimation)
HOVRA_COMPONENT(TextAnimationContainer)

const QelUITextAnimation::AnimationData& QelUITextAnimation::Data() const
{
    return _asset ? _asset->animation : _animation;
}

float QelUITextAnimation::DataBase::CalcMaxTime(int characterCount) const
{
    return enable ? time + delay + wave * float(characterCount - 1) : 0;
}

float QelUITextAnimation::DataBase::CalcAnimationTime(float now, int index) const
{
    if (now < delay)
        return 0;
    return time <= 0 ? 1 : std::clamp((now - delay - wave * float(index)) / time, 0.f, 1.f);
}

float QelUITextAnimation::AnimationData::CalcMaxTime(int count) const
{
    return count < 1 ? 0
                     : std::max({position.CalcMaxTime(count), rotation.CalcMaxTime(count), scale.CalcMaxTime(count),
                           color.CalcMaxTime(count), positionNoise.CalcMaxTime(count), rotationNoise.CalcMaxTime(count),
                           scaleNoise.CalcMaxTime(count), colorNoise.CalcMaxTime(count)});
}

bool QelUITextAnimation::AnimationData::IsLooping() const
{
    const DataBase* const tracks[] = {
        &position, &rotation, &scale, &color, &positionNoise, &rotationNoise, &scaleNoise, &colorNoise};
    return std::any_of(
        std::begin(tracks), std::end(tracks), [](const DataBase* track) { return track->enable && track->loop; });
}

void QelUITextAnimation::AnimationData::Bind(SceneFields& fields)
{
    fields.BindOptional(
        NAMED(speed, pivot, position, rotation, scale, color, positionNoise, rotationNoise, scaleNoise, colorNoise));
}

void QelUITextAnimation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _playOnEnable, _isLoop, UseUnscaledTime));
    fields.BindOptional(NAMED(_asset));
}

void QelUITextAnimation::WhenEnabled()
{
    if (_text)
        _text->Mover = {this, static_cast<ICharacterMover*>(this)};
    if (_playOnEnable)
        Play();
}

void QelUITextAnimation::WhenDisabled()
{
    if (_text)
        _text->Mover = nullptr;
}

void QelUITextAnimation::Play()
{
    _time = _loopTime = 0;
    _isPlay = true;
}

void QelUITextAnimation::Stop()
{
    _isPlay = false;
    _time = MaxTime();
}

float QelUITextAnimation::MaxTime() const
{
    return Data().CalcMaxTime(OverrideCharacterCount ? OverrideCharacterCount : CharacterCount());
}

void QelUITextAnimation::AfterFrame()
{
    if (!_isPlay)
        return;
    const float maxTime = MaxTime();
    if (_time >= maxTime)
    {
        if (_isLoop)
            _time = _loopTime = 0;
        else if (!Data().IsLooping())
        {
            _isPlay = false;
            return;
        }
    }
    const float step = (UseUnscaledTime ? Clock::RealDeltaTime() : Clock::DeltaTime()) * Data().speed;
    _time = std::min(_time + step, maxTime);
    _loopTime += step;
}

float QelUITextAnimation::GetTime(const DataBase& track) const
{
    const float maxTime = track.loop ? MaxTime() : 0;
    return maxTime > 0 ? std::fmod(_loopTime, maxTime) : _time;
}

Vector3 QelUITextAnimation::Noise(const DataNoise& track, int index, float firstLayer) const
{
    static const PerlinNoise noise(1);
    const Vector2 start{float(index) / float(std::max(CharacterCount(), 1)), 0};
    const Vector2 at = start * track.tiling + track.offset + track.speed * GetTime(track);
    const auto layer = [&](float z) { return noise.GetPerlinNoise(Vector3(at.X, at.Y, firstLayer + z)); };
    return Vector3(layer(0.5f), layer(1.5f), layer(2.5f)) * track.curve(Progress(track, index));
}

void QelUITextAnimation::Animate(int index, const Rect& box, Affine& place, Colour& tint) const
{
    const AnimationData& data = Data();
    const Vector2 pivot = Vector2{box.X, box.Y} + box.Size() * data.pivot;
    Affine change;
    const auto turn = [&change](Vector3 degrees)
    {
        const Quaternion rotation = Quaternion::Euler(degrees);
        const Vector3 x = rotation * Right, y = rotation * Up;
        change = Affine{x.X, x.Y, y.X, y.Y, 0, 0} * change;
    };
    const auto grow = [&change](Vector2 factor) { change = Affine{factor.X, 0, 0, factor.Y, 0, 0} * change; };

    Vector2 moved;
    if (data.position.enable)
        moved += Vector2(data.position.At(Progress(data.position, index)));
    if (data.rotation.enable)
        turn(data.rotation.At(Progress(data.rotation, index)));
    if (data.scale.enable)
        grow(data.scale.At(Progress(data.scale, index)));
    if (data.positionNoise.enable)
        moved += Vector2(Noise(data.positionNoise, index));
    if (data.rotationNoise.enable)
        turn(Noise(data.rotationNoise, index));
    if (data.scaleNoise.enable)
        grow(Vector2{1, 1} + Vector2(Noise(data.scaleNoise, index)));
    place = Affine{1, 0, 0, 1, pivot.X + moved.X, pivot.Y + moved.Y} * change * Affine{1, 0, 0, 1, -pivot.X, -pivot.Y}
        * place;

    if (data.color.enable)
        tint = tint * data.color.At(Progress(data.color, index));
    if (data.colorNoise.enable)
    {
        const Vector3 shift = Noise(data.colorNoise, index);
        const auto channel = [](float value) { return std::clamp(value, 0.f, 1.f); };
        tint = {channel(tint.R + shift.X), channel(tint.G + shift.Y), channel(tint.B + shift.Z),
            channel(tint.A * (1 + Noise(data.colorNoise, index, 3).X))};
    }
}

void QelUITextAnimation::Arrange(
    size_t index, const TextLayout::Character& character, Affine& place, Colour& tint) const
{
    Font& font = *character.Face;
    const float size = character.Size;
    Animate(int(index),
        {0, -font.Descent() * size, font.Advance(character.Code) * size, (font.Ascent() + font.Descent()) * size},
        place, tint);
}

} // namespace App
