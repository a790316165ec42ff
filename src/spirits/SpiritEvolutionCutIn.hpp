#pragma once
#include "art/living/SpiritLoader.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/marks/RarityBreakResultStarList.hpp"
#include "kit/panels/SpiritInfoAbilityButton.hpp"
#include "kit/panels/SpiritSkillItem.hpp"

namespace App
{

// What a spirit has grown into, over all of the screen until the player taps it:
// content/templates/spirits/SpiritEvolutionCutIn.json
class SpiritEvolutionCutIn final : public QelComponent
{
public:
    static Routine Show(Ref<const Template> source, Ref<SpiritData> before, Ref<SpiritData> after);

private:
    void Bind(SceneFields& fields) override;
    void Initialize(const Ref<SpiritData>& before, const Ref<SpiritData>& after);
    Routine Play(int64_t maxRarity);

    Handle<SceneObject> _spiritRoot;
    Handle<Image> _spiritBackImage; // all of it, behind the one that moves
    Handle<Label> _beforeGradeText, _afterGradeText, _skillChangeInfoText;
    Handle<SpiritInfoAbilityButton> _ability;
    Handle<SpiritSkillItem> _skill; // hidden when the step brings none
    Handle<RarityBreakResultStarList> _rarityBreakResultStars;
    Handle<ClipPlayer> _animation; // "Default" and "Out"
    Handle<TapScreen> _tapScreen;
    SpiritLoader _spirit2DLoader;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
