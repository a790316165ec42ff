#pragma once
#include "growth/stars/StylePlate.hpp"
#include "kit/marks/RarityBreakResultStar.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A coat with its stars, the next one of which waits to be lit.
class RarityBreakParamInfo final : public QelComponent
{
public:
    Callback<void()> OnTapStatus;

    void Initialize(int64_t styleId, int64_t targetRarityId);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<StylePlate> _plate;
    Handle<Label> _paramInfoText;
    std::vector<Handle<RarityBreakResultStar>> _rarityBreakResultStars;
    Handle<AppButton> _paramStatusButton;
};

} // namespace App
