#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Label.hpp"
#include "kit/levelup/CommonLevelUpParamListItem.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What one of the small steps to the next star brings, or has brought. A tap ends it.
class PartRarityBreakInfoWindow final : public Screen
{
public:
    Callback<void()> OnTapTouchBlock; // before it goes

    void Initialize(bool result, int64_t styleId, int64_t beforePartRarityBreakCnt, int64_t afterRarityBreakCnt);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    Handle<AppButton> _touchBlock;
    Handle<Label> _titleText, _beforeCurrentCntText, _beforeMaxCntText, _afterCurrentCntText, _afterMaxCntText;
    std::vector<Handle<CommonLevelUpParamListItem>> _paramUpListItems;
    Handle<SceneObject> _tapScreenCover; // "tap to go on", below a result
};

} // namespace App
