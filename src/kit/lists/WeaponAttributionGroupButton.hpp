#pragma once
#include "kit/buttons/AttributionButton.hpp"
#include "kit/buttons/WeaponTypeButton.hpp"

namespace App
{

// All kinds of weapon that strike in one way, to be chosen together or each by itself.
class WeaponAttributionGroupButton final : public QelComponent,
                                           public IEventSystemAttributionButton,
                                           public IEventSystemWeaponTypeButton
{
public:
    struct Setting
    {
        MstAttributionEnum MainAttribution{};
        List<int64_t> FilterWeaponCategoryList; // those that are marked
        bool IsAll = true; // nothing is left out, which no mark stands for
    };

    Callback<void(WeaponAttributionGroupButton*)> OnTap; // after a change

    void Initialize(const Setting& setting); // nothing for an element
    bool IsAllCheck() const;
    bool IsCheckAny() const;
    List<int64_t> GetCheckedWeaponCategoryId() const;
    MstAttributionEnum GetAttribution() const;
    void SetAllButton(bool isSet);
    void SetWeaponCategoryButton(int64_t categoryId, bool isCheck);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionButton, _weaponTypeButton)); }
    void OnTapAttributionButton(AttributionButton* button) override;
    void OnTapWeaponTypeButton(WeaponTypeButton* button) override;

    Handle<AttributionButton> _attributionButton;
    std::vector<Handle<WeaponTypeButton>> _weaponTypeButton;
    std::vector<Handle<WeaponTypeButton>> _used; // those that stand for a kind
};

} // namespace App
