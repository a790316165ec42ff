/*
 * Spreads a blur over the stage from whatever is in focus. SetDoF() works out a target rate for
 * each place and hands it to that place's applier, which glides there by a tween and tells its
 * handlers as the rate moves. Appliers are made on first demand by either side, so a listener may
 * come before or after the first SetDoF(); the map keeps them until Clean().
 */
#include "drama/portrait/DramaDepthOfField.hpp"

#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DramaDepthOfField)

// Leads one place's rate to where it should be. Without anybody there it only remembers that.
class DramaDepthOfField::DofBlurApplier final : public IDofBlurObservable
{
public:
    ~DofBlurApplier() override { Stop(); }

    void SetBlurRate(double startTime, double endTime, float endRate)
    {
        _startTime = startTime;
        _endTime = endTime;
        // A change that comes during a glide sets out from the rate reached so far, so nothing
        // jumps.
        _startRate = _currentRate;
        _endRate = endRate;
        if (!_handlers.empty())
            StartAnimation();
    }

    void Register(Handler handler) override
    {
        _handlers.push_back(std::move(handler));
        // A tween under way tells the newcomer the rate at its next step; without one, it has to
        // be told here.
        if (!_tweener)
            StartAnimation();
    }
    void Remove(const Handler& handler) override
    {
        if (std::erase(_handlers, handler) > 0 && _handlers.empty())
            Stop();
    }

private:
    void Stop()
    {
        if (_tweener)
            _tweener->Kill();
    }

    void StartAnimation()
    {
        Stop();
        // Example: a glide from 0 to 2 lasts from second 10 to 14. If the first listener comes at
        // 10.5, it starts at rate 1 and has 3.5 seconds for the rest.
        const double now = std::max(Clock::GameTime(), _startTime);
        // Of the way a newcomer has missed, each second counts as all of it.
        _currentRate = Lerp(_startRate, _endRate, std::clamp(float(now - _startTime), 0.0f, 1.0f));
        if (now < _endTime)
            _tweener = Tween::Go(_currentRate, _endRate, float(_endTime - now), {this, &DofBlurApplier::UpdateRate});
        else
            UpdateRate(_endRate);
    }

    void UpdateRate(float rate)
    {
        _currentRate = rate;
        // A handler may register or remove somebody while it runs, which would upset a loop over
        // _handlers itself.
        const auto handlers = _handlers;
        for (const Handler& handler : handlers)
            handler(rate);
    }

    double _startTime = 0, _endTime = 0;
    float _startRate = 0, _endRate = 0, _currentRate = 0;
    Handle<Tween> _tweener;
    std::vector<Handler> _handlers;
};

Routine DramaDepthOfField::SetDoF(
    LayerType layer, LayerPositionType position, FocusType focusType, DoFType dofType, float duration)
{
    // A type without a setting changes no rate and takes no time.
    const auto setting = std::ranges::find(_dofSettings, dofType, &DofSetting::Type);
    if (setting == _dofSettings.end())
        co_return;
    const double now = Clock::GameTime();
    for (const auto& targetLayer : MembersOf<LayerType>::All)
        for (const auto& target : MembersOf<LayerPositionType>::All)
        {
            const auto toLayer = LayerType(targetLayer.Value);
            const auto toPosition = LayerPositionType(target.Value);
            GetDofBlurApplier(toLayer, toPosition)
                .SetBlurRate(now, now + double(duration),
                    setting->GetBlurValue(focusType, layer, position, toLayer, toPosition));
        }
    if (duration > 0)
        co_yield Seconds{duration};
}

DramaDepthOfField::DofBlurApplier& DramaDepthOfField::GetDofBlurApplier(LayerType layer, LayerPositionType position)
{
    auto& applier = _dofAppliers[{layer, position}];
    if (!applier)
        applier = std::make_shared<DofBlurApplier>();
    return *applier;
}

Handle<DramaDepthOfField::IDofBlurObservable> DramaDepthOfField::GetDofBlurObservable(
    LayerType layer, LayerPositionType position)
{
    return &GetDofBlurApplier(layer, position);
}

float DramaDepthOfField::DofSetting::GetBlurValue(FocusType focusType, LayerType focusLayer,
    LayerPositionType focusPosition, LayerType targetLayer, LayerPositionType targetPosition) const
{
    constexpr Vector2 LengthScale{0.5f, 1}; // of a step to the side, and to the back
    const Vector2 way = DramaPosition::CalcLogicalPos(targetLayer, targetPosition, LengthScale)
        - DramaPosition::CalcLogicalPos(focusLayer, focusPosition, LengthScale);
    float distance = way.Length();
    switch (focusType)
    {
    case FocusType::None: return std::min(EndRate, MaxBlurRate);
    case FocusType::SingleLayer:
        if (targetLayer == focusLayer)
            distance = 0;
        break;
    case FocusType::MultiLayer:
        // Whatever lies no further along Y than the focus counts as in focus, however far to the
        // side.
        if (way.Y <= 0)
            distance = 0;
        break;
    case FocusType::Position: break;
    default: return 0;
    }
    // The line goes on past distance 1: with rates 0.5 and 1.5, distance 0.5 gives 1, and distance
    // 2 would give 2.5 but is cut to 2. At distance 0 StartRate remains, which needn't be 0.
    return std::min(StartRate + (EndRate - StartRate) * distance, MaxBlurRate);
}

} // namespace App
