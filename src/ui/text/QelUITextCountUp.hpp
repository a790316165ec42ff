#pragma once
#include "core/App.hpp"
#include "engine/Curve.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Counts a label's number from a start to a target.
class QelUITextCountUp final : public Component
{
public:
    enum class FromType
    {
        Zero,
        Current // what the label shows now
    };

    Callback<void()> OnStart, OnEnd;

    void Play(); // from where `fromType` says
    void Stop(); // at the target
    void Set(int64_t to) { Set(to, _withComma); }
    void Set(int64_t to, bool withComma);
    void ForceSet(int64_t from, int64_t to, bool withComma);
    bool IsPlaying() const { return _playing; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { _text = Get<Label>(); }
    void WhenEnabled() override;
    void EachFrame() override;
    void SetText(int64_t value);
    std::string ToString(int64_t value) const;
    void SetAnimationTextCount();

    bool _playOnEnable = true, _unscaledTime = false, _withComma = false;
    float _duration = 2;
    FromType _fromType = FromType::Zero;
    Curve _curve = Ease::InOutSine;
    int64_t _from = 0, _to = 0;

    Handle<Label> _text;
    bool _playing = false;
    float _time = 0;
};

} // namespace App
