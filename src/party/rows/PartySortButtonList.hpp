#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/user/party.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// The number of a party, in the colour of whoever leads it.
class PartySortButton final : public QelComponent
{
public:
    Callback<void(const Ref<PartyData>&)> OnTap;

    void Initialize(const Ref<PartyData>& party);
    void SetButtonSelected(bool selected);
    void SetButtonEnabled(bool enable);
    int64_t GetPartyNo() const { return _partyData ? _partyData->PartyNo : 1; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetButtonColor();

    Handle<Image> _baseOffImage, _baseOnImage;
    Handle<SceneObject> _onText, _offText;
    Handle<ColorContainer> _colorContainerAttributions; // "Atr01_Fire_On", "Atr01_Fire_Off", …
    Handle<AppButton> _button;
    Ref<PartyData> _partyData;
};

// The numbers of all parties; that of the one on the screen is lit.
class PartySortButtonList final : public QelComponent
{
public:
    Callback<void(const Ref<PartyData>&)> OnTapPartyButton;

    void Initialize(const List<Ref<PartyData>>& partys, int64_t currentPartyNo);
    void SetParam(int64_t currentPartyNo);
    void SetAllButtonEnable(bool enable);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_buttonList)); }

    std::vector<Handle<PartySortButton>> _buttonList;
};

} // namespace App
