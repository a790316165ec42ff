// The ways in which a picture over the stage moves. DramaImageAnimation steps each of them once a frame; one can run
// beside the others. Times are seconds.
#pragma once
#include "base/Random.hpp"
#include "core/App.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

class DramaImageAnimator : public Tracked
{
public:
    virtual void Update(float deltaTime) = 0;
    virtual bool IsFinished() const = 0;
    virtual void FinishForce() = 0;
    Routine WaitForCompletion();

protected:
    bool IsImageShown() const { return _image && _image->GetSceneObject()->IsActiveInTree(); }
    Handle<Image> _image;
};

class DramaImageFade final : public DramaImageAnimator
{
public:
    enum class ControlType
    {
        None,
        DirectIn,
        DirectOut,
        FadeIn,
        FadeOut
    };
    float FadeRate = 5; // opacity a second

    void Start(ControlType control, Handle<Image> image); // one that runs already goes on
    void Update(float deltaTime) override;
    bool IsFinished() const override { return _control == ControlType::None || !IsImageShown(); }
    void FinishForce() override;

private:
    ControlType _control = ControlType::None;
    float _alphaValue = 0;
};

// From one edge of a picture that is larger than the screen towards another.
class DramaImageScroll final : public DramaImageAnimator
{
public:
    void Start(Handle<Image> image, Vector2 percent, float duration); // 100: the right or the upper edge
    void Update(float deltaTime) override;
    bool IsFinished() const override { return !IsImageShown() || (!_moveEnableX && !_moveEnableY); }
    void FinishForce() override;

private:
    float _duration = 0, _totalTime = 0;
    bool _moveEnableX = false, _moveEnableY = false; // the picture is larger there
    Vector2 _speed, _targetPos;
};

class DramaImageShake : public DramaImageAnimator
{
public:
    struct Way
    {
        Vector2 Strength;
        float Duration = 0; // 0: until it is stopped
        float Interval = 0; // between two places
        float DurationForMaxStrength = 0; // it grows for so long
        float Randomness = 0; // 1: from side to side; 0: anywhere
    };
    void Start(Handle<Image> image, const Way& way);
    void Stop(Handle<Image> image, float duration); // it grows weaker for so long
    void Update(float deltaTime) override;
    bool IsFinished() const override { return !IsImageShown() || (!_infinity && _duration <= 0); }
    bool IsInfinite() const { return _infinity; }
    void FinishForce() override;

private:
    float PickOffset(float from, float strength);

    Way _way;
    float _duration = 0, _intervalCount = 0; // that are left
    bool _infinity = false;
    Vector2 _strength, _strengthPerSecond;
    Random _random{1};
};

// One blow. While it lasts the picture doesn't shake otherwise.
class DramaImageImpact final : public DramaImageShake
{
public:
    void Start(Handle<Image> image, const Way& way)
    {
        if (way.Duration > 0)
            DramaImageShake::Start(image, way);
    }
};

class DramaImageZoom final : public DramaImageAnimator
{
public:
    void Start(Handle<Image> image, float scale, Vector2 position, float duration);
    void Update(float deltaTime) override;
    bool IsFinished() const override { return !IsImageShown() || _duration <= 0; }
    void FinishForce() override;

private:
    void SetScale(float scale);

    float _duration = 0, _targetScale = 1, _scalePerSecond = 0;
    Vector2 _targetPos, _speed;
};

} // namespace App
