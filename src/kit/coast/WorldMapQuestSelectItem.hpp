#pragma once
#include "kit/coast/WorldMapQuestRow.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A quest of the coast as a row, where its place or its coat is looked at.
class WorldMapQuestSelectItem final : public WorldMapQuestRow
{
public:
    Callback<void(Handle<WorldMapQuestSelectItem>)> OnTapItem;
    Callback<void(Ref<const MstAbilityPanelSetRecord>)> OnTapAbilityIcon; // the first patch that it opens

    void Initialize(const Ref<const MstQuestRecord>& quest, const Ref<const MstWorldMapPlaceRecord>& place,
        CheckResult playable, bool isNew) override;
    Handle<AppButton> GetButton() const { return _baseButton; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void LoadStylePicture(int64_t styleId) override { SpriteManager::SetStyleFace(_itemImage, styleId, _loadInfo); }
    void OnTapAbility();
    std::string GetCategory() const;

    Handle<AppButton> _baseButton, _abilityIconButton;
    Handle<Label> _questTitleText, _questCategoryText;
    Handle<SceneObject> _nonBattleInfo;
};

} // namespace App
