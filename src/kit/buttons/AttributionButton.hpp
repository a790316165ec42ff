#pragma once
#include "kit/icons/AttributionIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class AttributionButton;

struct IEventSystemAttributionButton
{
    virtual ~IEventSystemAttributionButton() = default;
    virtual void OnTapAttributionButton(AttributionButton* button) = 0;
};

// An element or a kind of blow to be chosen. A tap asks the parent, who sets the mark.
class AttributionButton final : public QelComponent
{
public:
    void Initialize(const Handle<SceneObject>& parent, MstAttributionEnum attribution, bool isCheck);
    void SetCheckMark(bool onOff);
    bool IsCheckMark() const { return _checkMark->IsActive(); }
    MstAttributionEnum GetAttribution() const { return _attributionEnum; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _attributionIcon, _checkMark)); }
    void OnTap();

    Handle<AppButton> _button;
    Handle<AttributionIcon> _attributionIcon;
    Handle<SceneObject> _checkMark, _parent;
    MstAttributionEnum _attributionEnum{};
};

} // namespace App
