#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Which set of enemies this is, of how many.
class WaveInfoWindow final : public QelComponent
{
public:
    void SetWave(int32_t current, int32_t max);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textWave)); }
    void WhenCreated() override;

    Handle<Label> _textWave;
};

} // namespace App
