#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// One picture that hides the whole screen and uncovers it again. A fade under way is never turned round.
class CoverScreen final : public QelComponent
{
public:
    void Show() { Start(Mode::In); }
    void Hide() { Start(Mode::Out); }

    bool IsFadeInit() const { return _mode == Mode::Init; } // it never faded
    bool IsFadeFinished() const { return _mode == Mode::InFinished || _mode == Mode::OutFinished; }
    bool IsIn() const { return _mode == Mode::In || _mode == Mode::InFinished; }
    bool IsOut() const { return !IsIn(); }

private:
    enum class Mode
    {
        Init,
        In,
        InFinished,
        Out,
        OutFinished
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_coverImage, _fadeSpeed)); }
    void WhenCreated() override { UIUtil::SetDisplay(_coverImage, IsIn()); }
    void WhenDisabled() override;
    void Start(Mode mode);
    Routine Fade(float from, float to);
    void Finish();
    bool IsFading() const { return _mode == Mode::In || _mode == Mode::Out; }

    Handle<Image> _coverImage;
    float _fadeSpeed = 1; // full covers a second
    Mode _mode = Mode::Init;
};

} // namespace App
