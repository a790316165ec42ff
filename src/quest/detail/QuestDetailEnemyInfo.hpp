/*
 * Three views of the same foe data that build on one another: a frame draws one face, the panel's
 * strip holds several frames, and each dialog row holds one frame beside its texts and weakness
 * icons.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/SceneFields.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/EnemyIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/Rows.hpp"
#include "quest/detail/QuestEnemyList.hpp"

namespace App
{

// A foe's face, and a mark when it is dangerous: quest/FoeFace.json
class EnemyIconFrame final : public QelComponent
{
public:
    // EnemyRecord must be set, as its id is read without a check. The level text is filled even
    // when showsLevel hides it.
    void Initialize(const QuestDetailEnemyInfoData& enemy, bool showsLevel);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_enemyIcon, _dangerMark, _lvText)); }

    Handle<EnemyIcon> _enemyIcon;
    Handle<SceneObject> _dangerMark;
    Handle<Label> _lvText;
};

// The faces of the first few.
class QuestDetailEnemyInfo final : public QelComponent
{
public:
    // Caps the rows of the dialog. How many faces the panel has room for depends on the icons
    // bound from its scene, so the two should be kept in step.
    static constexpr size_t MaxIconCount = 3;

    void Initialize(const std::vector<QuestDetailEnemyInfoData>& enemies);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icons)); }

    std::vector<Handle<EnemyIconFrame>> _icons;
};

// What helps against one of them: quest/EnemyInfoRow.json
class QuestDetailEnemyInfoListItem final : public QelComponent
{
public:
    void Initialize(const QuestDetailEnemyInfoData& enemy);

private:
    void Bind(SceneFields& fields) override;

    Handle<EnemyIconFrame> _enemyIconFrame;
    Handle<Label> _enemyNameText, _enemySpeciesText, _infoText, _placeBonusText;
    // Exactly one of the two is displayed: the root when there are weaknesses, the other when
    // there are none.
    Handle<SceneObject> _attributionRoot, _attributionEmpty;
    // Templates, copied under _attributionRoot for each icon that a weakness needs.
    Ref<const Template> _attributionIcon, _weaponTypeIcon;
};

// All of them, in a dialog: quest/EnemyInfoDialogContent.json
class QuestDetailEnemyInfoDialogContent final : public DialogContent
{
public:
    // Takes the list by value and moves it on, so the caller's own list stays as it was.
    static Routine Show(std::vector<QuestDetailEnemyInfoData> enemies);
    void Initialize(std::vector<QuestDetailEnemyInfoData> enemies);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_content, _listItem)); }

    Handle<SceneObject> _content;
    Ref<const Template> _listItem;
    Rows<QuestDetailEnemyInfoListItem> _rows;
};

} // namespace App
