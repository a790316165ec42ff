#pragma once
#include "dialogs/Dialog.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "kit/Rows.hpp"

namespace App
{

// A quest on whose way something can be found.
class DropDungeonListItem final : public QelComponent
{
public:
    Callback<void(int64_t questId)> OnGoMap; // without it nobody can go there

    void Initialize(int64_t questId);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_titleText, _placeName, _apValue, _difficulty, _goButton));
    }
    void WhenCreated() override;

    Handle<Label> _titleText, _placeName, _apValue, _difficulty;
    Handle<AppButton> _goButton;
    int64_t _questId = 0;
};

// Where a weapon can be found now.
class WeaponInfoDropDungeonDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    // The way there, if the player wants to go.
    static Reply<std::optional<Way>> Show(int64_t weaponId, bool canGo);
    void Initialize(int64_t weaponId, const Callback<void(int64_t questId)>& onTapGoQuest);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_contentRoot, _row, _empty)); }

    Handle<SceneObject> _contentRoot, _empty;
    Ref<const Template> _row;
    Rows<DropDungeonListItem> _itemList;
};

} // namespace App
