#pragma once
#include "party/rows/MemberStatusView.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The card of a guest in a party. It can only be looked at.
class ExtraMemberListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<ClientPartyUnitData> Unit; // none: the place is empty
        PartyEditParamType ParamType = PartyEditParamType::Home;
        std::optional<PartyEditQuestInfo> QuestInfo;
        Callback<void(ExtraMemberListItem*)> OnPress;
    };

    void Initialize(const Setting& setting);
    void SetDispStatusType(DispStatusType type) { _status->SetDispStatusType(type); }
    void ChangeRescueExtraText(); // the place waits for somebody to be rescued
    bool IsEmpty() const { return !_setting.Unit; }
    const Ref<ClientPartyUnitData>& GetUnit() const { return _setting.Unit; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _nullCharacter, _nullEmpty;
    Handle<AppButton> _buttonCharacter;
    Handle<Label> _extraTagText;
    Handle<MemberStatusView> _status;
    Setting _setting;
};

} // namespace App
