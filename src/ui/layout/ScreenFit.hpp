#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Other rectangles that always lie where this one does, and are shown and hidden with it.
class QelUIFitOtherRect final : public Component
{
public:
    void ChangeRect();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_followers)); }
    void WhenEnabled() override { ChangeRect(); }
    void AfterFrame() override { ChangeRect(); }
    void WhenDisabled() override { ChangeRect(); }

    std::vector<Handle<SceneObject>> _followers;
};

// Keeps a panel out of notches and round corners. Of several within each other the outermost one does it.
class SafeAreaSetting final : public Component
{
public:
    void ApplySafeArea();

private:
    void WhenStarted() override;
};

// Grows around its pivot in a window that is higher for its width than 2:1, as long as there is room across. There
// everything else is as small as the width asks for.
class TallWindowFit final : public Component
{
public:
    float Width = 0; // units that it takes across, with what lies beside it

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(Width, _content)); }
    void WhenEnabled() override { Fit(); }
    void AfterFrame() override { Fit(); }
    void Fit();

    Handle<SceneObject> _content; // whose width counts, where that changes and is the larger one
};

} // namespace App
