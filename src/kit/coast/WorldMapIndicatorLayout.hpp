#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

#include <vector>

namespace App
{

// One step of a story that has several.
class WorldMapIndicatorItem final : public QelComponent
{
public:
    void SetOnOff(bool isOn);
    void SetTarget(bool isTarget);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _indicatorOn, _indicatorOff, _indicatorEff;
};

// How far a story with several steps has come: coast/Steps.json
class WorldMapIndicatorLayout final : public QelComponent
{
public:
    void Initialize(int64_t currentStep, int64_t maxStep); // the step to play, from 1; hidden when either is 0

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_indicatorItemList)); }

    std::vector<Handle<WorldMapIndicatorItem>> _indicatorItemList;
};

} // namespace App
