#pragma once
#include "battle/hud/ClipMark.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// A ring that empties while a long chain has only so much time left. It is still until somebody calls Initialize.
class ChainInfoTimer final : public ClipMark
{
public:
    void Initialize() { _isInitialized = true; }

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void AfterFrame() override;

    Handle<QelUIGauge> _uiGauge;
    bool _isInitialized = false;
};

} // namespace App
