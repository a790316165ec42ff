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

} // namespace App
