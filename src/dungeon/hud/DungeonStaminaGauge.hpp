#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

class CombineText;
class QelUIGauge;

// The leader's breath, over their head.
class DungeonStaminaGauge final : public QelComponent
{
public:
    void SetPos(const Camera* targetCamera, const SceneObject* target);
    void SetValue(float value, bool isCool); // of one bar; whether a dash is possible
    void SetNum(int num); // of bars; one isn't counted

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<QelUIGauge> _slider;
    Handle<CombineText> _numText;
    Handle<Image> _imgGauge;
    Colour _on, _off; // of the bar
};

} // namespace App
