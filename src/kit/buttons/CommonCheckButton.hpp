#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// One of several choices. A tap asks for it; whoever is asked sets the mark.
class CommonCheckButton final : public QelComponent
{
public:
    enum class Size
    {
        Normal,
        Long
    };

    Callback<void(CommonCheckButton*)> OnTap;

    void Initialize(const Text& text, int64_t id, bool isCheck, Size size = Size::Normal); // no text leaves the old one
    void SetCheckMark(bool onOff);
    bool IsCheckMark() const { return _checkMark->IsActive(); }
    bool IsAll() const { return _id == 0; }
    void SetButtonInteractable(bool onOff);
    int64_t GetId() const { return _id; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Label> _text;
    Handle<SceneObject> _checkMark;
    int64_t _id = 0; // of what it stands for; 0: all
    float _normalSize = 150, _longSize = 300; // widths of the label
};

} // namespace App
