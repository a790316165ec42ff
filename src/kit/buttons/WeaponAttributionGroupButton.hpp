#pragma once
#include "kit/buttons/AttributionButton.hpp"
#include "kit/buttons/WeaponTypeButton.hpp"

#include <vector>

namespace App
{

// All kinds of weapons that strike alike, behind the sign of how they do. That sign marks all of them or none, and is
// marked itself while all are.
class WeaponAttributionGroupButton final : public QelComponent,
                                           public IEventSystemAttributionButton,
                                           public IEventSystemWeaponTypeButton
{
public:
    struct Setting
    {
        MstAttributionEnum MainAttribution{};
        List<int64_t> FilterWeaponCategoryList = {}; // that are marked
        bool IsAll = true; // no filter: nothing is
    };

    Callback<void(WeaponAttributionGroupButton*)> OnTap; // a mark has changed

    void Initialize(const Setting& setting);
    MstAttributionEnum GetAttribution() const { return _mainAttribution; }
    bool IsAllCheck() const;
    bool IsCheckAny() const { return !GetCheckedWeaponCategoryId().empty(); }
    List<int64_t> GetCheckedWeaponCategoryId() const;
    void SetAllButton(bool isSet);
    void SetWeaponCategoryButton(int64_t categoryId, bool isCheck);

    void OnTapAttributionButton(AttributionButton* button) override;
    void OnTapWeaponTypeButton(WeaponTypeButton* button) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionButton, _weaponTypeButton)); }

    Handle<AttributionButton> _attributionButton;
    std::vector<Handle<WeaponTypeButton>> _weaponTypeButton; // as many as there can be; the others are hidden
    std::vector<Handle<WeaponTypeButton>> _weaponTypeButtons; // in use
    MstAttributionEnum _mainAttribution{};
};

} // namespace App
