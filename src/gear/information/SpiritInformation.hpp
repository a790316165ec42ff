#pragma once
#include "art/living/SpiritLoader.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "gear/information/GearInformation.hpp"
#include "gear/information/SpiritStatusParam.hpp"
#include "kit/marks/LimitBreakIconList.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "kit/panels/SpiritInfoProtection.hpp"
#include "kit/skills/DetailWindows.hpp"
#include "records/user/gear.hpp"

namespace App
{

// All about one spirit, on three pages, and its picture as large as one likes:
// content/templates/gear/SpiritInformation.json
class SpiritInformation final : public GearInformation
{
public:
    enum class Mode
    {
        Normal,
        Restrict, // over the workshop, which it doesn't lead to
        Dungeon // only to be looked at
    };
    enum class DisplayMode
    {
        Status,
        Protection,
        Profile
    };
    using CustomMode = SpiritCustomRequest::CustomOpenSetting::CustomMode;

    struct Setting
    {
        Ref<SpiritData> Spirit;
        SpiritInformation::Mode Mode = SpiritInformation::Mode::Normal;
        List<int64_t> ChangeList; // the UniqueIdx of those that it leads on to
        DisplayMode InitDisplayMode = DisplayMode::Status;
    };

    // Told before the way to the workshop: whoever sets it goes on with ShowSpiritCustom when its own part is done.
    Callback<void(Ref<SpiritData>, CustomMode)> OnShowSpiritCustom;
    Routine ShowSpiritCustom(Callback<void(bool isChanged)> whenBack) { return GoOnToWorkshop(std::move(whenBack)); }

    void Initialize(const Setting& setting); // nothing without a spirit
    const Ref<SpiritData>& GetSpiritData() const { return _spirit; }

private:
    static constexpr size_t Pages = 3;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void OnTapBack() override;

    bool Has(int64_t uniqueIdx) const override;
    bool IsLocked(int64_t uniqueIdx) const override;
    Routine SendLock(bool isLocked) override;
    void ShowOther(int64_t uniqueIdx) override;
    SnsContents::Data Tell() const override { return SnsContents::GetSpiritInfoImage(_spirit->UniqueIdx); }
    void WhenNoneIsLeft() override;

    void SetDisplay(DisplayMode mode);
    void ShowNames();
    void ShowLevel();
    void ShowAddMaxLv();
    void ShowButtons();
    Routine ShowBonus();
    Routine ShowFormation();
    Routine ShowWhole();
    Routine GoToWorkshop(CustomMode mode);
    void OnPinch(float apart);
    void OnTapWhole();
    void SetWholeScale(float scale);

    std::array<Handle<SceneObject>, Pages> _pages, _pageMarks; // by DisplayMode, as are the buttons
    std::array<Handle<AppButton>, Pages> _pageButtons;
    Handle<SceneObject> _nullSpirit2D, _nullSpirit2DWhole, _nullSpiritWhole, _limitBreakBadge, _evolutionBadge;
    Handle<AppButton> _2dFullButton, _spiritUpgradeButton, _spiritLimitBreakButton, _spiritEvolutionButton,
        _spiritAddMaxLvButton, _addBonusButton, _spiritWholeBackButton, _spiritWholeButton;
    Handle<Label> _spiritName, _spiritWholeName, _anotherName, _level, _levelNext, _description, _spiritGrade,
        _spiritAddMaxLvCountText, _spiritAddMaxLvUsableCountText;
    Handle<RarityIconList> _rarityIconList;
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<QelUIGauge> _levelGauge;
    Handle<SpiritStatusParam> _spiritStatusParam;
    Handle<SpiritInfoProtection> _spiritInfoProtection;
    Handle<DetailWindows> _details;
    Handle<Gestures> _pinch;
    Handle<ScrollRect> _full2DScrollRect;
    float _selectedOffsetY = 0; // of the current page's button

    Setting _setting;
    Ref<SpiritData> _spirit;
    DisplayMode _currentDisplayMode = DisplayMode::Status;
    SpiritLoader _spirit2DLoader, _spirit2DWholeLoader;
    bool _isWhole = false; // the large picture is shown
    float _pinchScale = 1;
    int _pinchFrames = 0; // until the picture can be drawn about again
    double _lastTap = 0; // real time, of the picture
};

} // namespace App
