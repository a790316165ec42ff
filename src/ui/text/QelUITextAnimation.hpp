#pragma once
#include "core/App.hpp"
#include "engine/Gradient.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

class TextAnimationContainer;

// The characters of the label beside it move, turn, grow and change colour one after the other. The text and its layout
// stay.
class QelUITextAnimation final : public Component, public ICharacterMover
{
public:
    // One property over the time that a character takes; each further character starts `wave` seconds later.
    struct DataBase
    {
        bool enable = false;
        float delay = 0, wave = 0, time = 0;
        bool loop = false; // with the period of the whole animation

        float CalcMaxTime(int characterCount) const;
        float CalcAnimationTime(float now, int index) const; // from 0 to 1
        void Bind(SceneFields& fields) { fields.Bind(NAMED(enable, delay, wave, time, loop)); }
    };
    struct DataBaseCurve : DataBase
    {
        Curve curve;
    };
    template <class T>
    struct DataFromTo : DataBaseCurve
    {
        T from, to;

        T At(float progress) const { return Lerp(from, to, curve(progress)); }
        void Bind(SceneFields& fields)
        {
            DataBase::Bind(fields);
            fields.Bind(NAMED(curve, from, to));
        }
    };
    using DataVector3 = DataFromTo<Vector3>;
    using DataVector2 = DataFromTo<Vector2>;
    struct DataGradient : DataBase
    {
        Gradient gradient;

        Colour At(float progress) const { return gradient.At(progress); }
        void Bind(SceneFields& fields)
        {
            DataBase::Bind(fields);
            fields.Bind(NAMED(gradient));
        }
    };
    // Smooth noise. The text's length is `tiling` long in it, and `speed` moves the text through it.
    struct DataNoise : DataBaseCurve
    {
        Vector2 offset, tiling, speed;

        DataNoise() { curve = Curve(std::vector<Curve::Key>{{0, 1}}); }
        void Bind(SceneFields& fields)
        {
            DataBase::Bind(fields);
            fields.Bind(NAMED(curve, offset, tiling, speed));
        }
    };

    struct AnimationData
    {
        float speed = 1;
        Vector2 pivot{0.5f, 0.5f}; // in each character's box, from its lower left corner
        DataVector3 position, rotation; // angles in degrees
        DataVector2 scale;
        DataGradient color; // multiplies the label's own
        DataNoise positionNoise, rotationNoise, scaleNoise, colorNoise;

        float CalcMaxTime(int characterCount) const;
        bool IsLooping() const;
        void Bind(SceneFields& fields);
    };

    int OverrideCharacterCount = 0; // above 0: the animation is as long as for that many
    bool UseUnscaledTime = false;

    void Play(); // from the beginning
    void Stop(); // shows the end
    bool IsPlaying() const { return _isPlay; }
    void SetAnimation(AnimationData animation) { Data() = std::move(animation); } // goes on where it is
    float AnimationSpeed() const { return Data().speed; }
    void SetAnimationSpeed(float speed) { Data().speed = speed; }

    // Where a character with this box is now, and its tint.
    void Animate(int index, const Rect& box, Affine& place, Colour& tint) const;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { _text = Get<Label>(); }
    void WhenEnabled() override;
    void WhenDisabled() override;
    void AfterFrame() override;
    void Arrange(size_t index, const TextLayout::Character& character, Affine& place, Colour& tint) const override;

    const AnimationData& Data() const;
    AnimationData& Data() { return const_cast<AnimationData&>(std::as_const(*this).Data()); }

    int CharacterCount() const { return _text ? int(_text->Layout().Characters.size()) : 0; }
    float MaxTime() const;
    float GetTime(const DataBase& track) const;
    float Progress(const DataBase& track, int index) const { return track.CalcAnimationTime(GetTime(track), index); }
    Vector3 Noise(const DataNoise& track, int index, float firstLayer = 0) const; // each from -1 to 1, weighted

    Handle<Label> _text;
    AnimationData _animation;
    Handle<TextAnimationContainer> _asset; // takes its place
    bool _playOnEnable = true, _isLoop = false, _isPlay = false;
    float _time = 0, _loopTime = 0; // the second never stands still while it plays
};

// One animation for several labels: what one of them changes in it, all of them show.
class TextAnimationContainer final : public Component
{
public:
    QelUITextAnimation::AnimationData animation;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(animation)); }
};

} // namespace App
