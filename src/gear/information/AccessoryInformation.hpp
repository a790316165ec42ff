#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "gear/information/AccessoryStatusParam.hpp"
#include "gear/information/GearInformation.hpp"
#include "kit/marks/RarityIconList.hpp"

#include <optional>

namespace App
{

// All about one accessory: content/templates/gear/AccessoryInformation.json
class AccessoryInformation final : public GearInformation
{
public:
    enum class Mode
    {
        Normal,
        Restrict // without the lock
    };
    struct Setting
    {
        Ref<AccessoryData> Accessory;
        Callback<void(bool isChanged)> OnClose; // in place of the window's own
        AccessoryInformation::Mode Mode = AccessoryInformation::Mode::Normal;
        List<int64_t> ChangeAccessoryIndexs; // the UniqueIdx of those that it leads on to
    };

    void Initialize(const Setting& setting);
    const Ref<AccessoryData>& GetAccessoryData() const { return _accessory; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    bool Has(int64_t uniqueIdx) const override;
    bool IsLocked(int64_t uniqueIdx) const override;
    Routine SendLock(bool isLocked) override;
    void ShowOther(int64_t uniqueIdx) override;
    void ShowPicture();

    Handle<Image> _accessoryTexture;
    Handle<Label> _accessoryName;
    Handle<RarityIconList> _rarityIconList;
    Handle<AccessoryStatusParam> _accessoryStatusParam;

    Setting _setting;
    Ref<AccessoryData> _accessory;
    SpriteManager::LoadInfo _loadInfo;
    bool _awaken = false; // the picture isn't fetched before
};

} // namespace App
