#pragma once
#include "core/App.hpp"
#include "engine/ui/Label.hpp"

#include <vector>

namespace App
{

// Keeps the label beside it, and the frames around it, as large as its text needs.
class QelUIExpandText final : public Component
{
public:
    void ChangeRectTransform();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_changeRectTfList, _fixedWidth)); }
    void WhenCreated() override { _text = Get<Label>(); }
    void WhenEnabled() override { ChangeRectTransform(); }
    void AfterFrame() override;
    Vector2 WantedSize() const;

    std::vector<Handle<SceneObject>> _changeRectTfList; // the label's own parents are resized, not moved
    bool _fixedWidth = false; // grows in height only
    Handle<Label> _text;
};

} // namespace App
