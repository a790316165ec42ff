#pragma once
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The player's level. A tap shows for a while how far the next one is.
class CommonPlayerRank final : public QelComponent
{
public:
    void Initialize(int32_t rank, int64_t currentExp, int64_t maxExp);
    void Close() { _time = 0; } // the balloon

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

    Handle<AppButton> _button;
    Handle<Label> _rankText, _needExpText;
    Handle<QelUIGauge> _gauge;
    Handle<SceneObject> _nullNextRank;
    Handle<ClipPlayer> _tweenAnimation; // "In"
    float _time = 0, _dispTime = 5; // seconds
};

} // namespace App
