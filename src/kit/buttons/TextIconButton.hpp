#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class TextIconButton;

struct IEventSystemTextIconButton
{
    virtual ~IEventSystemTextIconButton() = default;
    virtual void OnTapTextIconButton(TextIconButton* button) = 0;
};

// A town's number to be chosen. A tap asks the parent, who sets the mark.
class TextIconButton final : public QelComponent
{
public:
    enum class ButtonType
    {
        WorldLayer
    };
    struct Setting
    {
        ButtonType Type = ButtonType::WorldLayer;
        int64_t Id = 0;
    };

    void Initialize(const Handle<SceneObject>& parent, const Setting& setting, bool isCheck);
    void SetCheckMark(bool onOff);
    bool IsCheckMark() const { return _checkMark->IsActive(); }
    int64_t GetId() const { return _setting.Id; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTap();

    Handle<Label> _backText, _layerNoText; // the same text, the one behind the other
    Handle<SceneObject> _checkMark, _parent;
    Handle<AppButton> _button;
    Setting _setting;
    bool _isInit = false;
};

} // namespace App
