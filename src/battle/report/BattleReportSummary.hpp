/*
 * Declares the report's short page and the cards it is made of. The page owns the portrait and the
 * list, and the list keeps the scene objects of the cards it creates. The two kinds of card share
 * a base that draws what they have in common from a Values, so each has only to collect its values
 * and show its own picture.
 */
#pragma once
#include "battle/report/BattleReportChara.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/EnemyIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"

namespace App
{

struct ClientPartyUnitData;

// Somebody who took part, as a small card.
class BattleReportSummaryListItem : public QelComponent
{
protected:
    // The defaults describe somebody with nothing special to show, so a card sets just the fields
    // it knows about.
    struct Values
    {
        int64_t WeaponCategoryId = 0; // 0 for none
        MstAttributionEnum Attribution{};
        int32_t Level = 1;
        int64_t Rarity = 0;
        bool IsDead = false;
    };

    // A card that overrides this has to call it too, or the shared icons and labels stay unbound.
    void Bind(SceneFields& fields) override;
    void Show(const Values& values);

private:
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<Label> _textLevel;
    // One object per step of rarity; the first ones, up to the rarity, are shown.
    std::vector<Handle<SceneObject>> _rarityList;
    Handle<SceneObject> _nullDead;
};

// A card for one of the party, with a strip picture of the style.
class BattleReportSummaryListPlayerItem final : public BattleReportSummaryListItem
{
public:
    void Initialize(const ClientPartyUnitData& partyUnitData);

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _image;
    SpriteManager::LoadInfo _loadInfo;
};

// A card for an enemy, which has no weapon category or rarity to show.
class BattleReportSummaryListEnemyItem final : public BattleReportSummaryListItem
{
public:
    void Initialize(int64_t enemyId, int32_t level, bool isDead);

private:
    void Bind(SceneFields& fields) override;

    Handle<EnemyIcon> _enemyIcon;
};

// Both sides, as many of each as there is room for.
class BattleReportSummaryList final : public QelComponent
{
public:
    // Counted for each side separately, so up to ten cards can be shown.
    static constexpr size_t MaxCount = 5;

    void Initialize();

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_listPlayer, _listEnemy, _prefabPlayer, _prefabEnemy));
    }
    void ShowPlayers();
    void ShowEnemies();

    Handle<SceneObject> _listPlayer, _listEnemy;
    Ref<const Template> _prefabPlayer, _prefabEnemy;
    // Cards of both sides together, kept so that the next Initialize can destroy them.
    std::vector<Handle<SceneObject>> _items;
};

// The report's first page: how it ended, who led the crew, and who took part.
class BattleReportSummary final : public QelComponent
{
public:
    void Initialize();

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _nullWin, _nullLose;
    Handle<Label> _textActionCountTitle, _textActionCountValue;
    Handle<BattleReportChara> _battleReportChara;
    Handle<BattleReportSummaryList> _battleReportSummaryList;
};

} // namespace App
