/*
 * Declares the row for one feather bonus, the dialog content that fills a layout with such rows,
 * and a compact view of the same facts. The rows are told their cave and kind of bonus through a
 * Setting and look up the player's feathers themselves, while the compact view takes finished
 * values. Fields must be bound before Initialize is called, as it writes to them.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/events/EscapeStepIcons.hpp"
#include "kit/marks/CombineText.hpp"
#include "records/master/escape_names.hpp"

#include <array>
#include <map>

namespace App
{

// One thing that feathers bring, and whether the player has it: events/EscapeFeatherInfoItem.json
class EscapeFeatherInfoItem final : public QelComponent
{
public:
    enum class InitType
    {
        Stamina,
        Speed
    };
    struct Setting
    {
        int64_t EventId = 0;
        // Null is allowed and leaves the row without texts.
        Ref<const MstEscapeDungeonSetRecord> DungeonSetRecord;
        EscapeFeatherInfoItem::InitType InitType = InitType::Stamina;
        int32_t Step = 0; // of speed
    };

    void Initialize(const Setting& setting);
    int32_t GetStep() const { return _step; }

private:
    void Bind(SceneFields& fields) override;
    void ShowStamina(int64_t bonus);
    void ShowSpeed(int64_t feathers, const MstEscapeFeatherBonusRecord* bonus);

    Handle<Label> _titleText, _infoText;
    Handle<CombineText> _effectText;
    Handle<SceneObject> _boostRoot, _getRoot;
    std::vector<Handle<EscapeBootsIcon>> _bootsIcon;
    // Set by Initialize before ShowSpeed, which compares the table rows and the boots with it.
    int32_t _step = 0;
};

// What the feathers of one cave bring: events/EscapeFeatherBonusDialogContent.json
class EscapeFeatherBonusDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        Ref<const MstEscapeRecord> EscapeRecord;
        Ref<const MstEscapeDungeonSetRecord> EscapeDungeonRecord;
    };

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_levelText, _currentNumText, _layout, _item, _maxText));
    }

    Handle<Label> _levelText, _currentNumText, _maxText;
    Handle<SceneObject> _layout;
    // The template from which the stamina row and the speed rows are both made.
    Ref<const Template> _item;
    Handle<EscapeFeatherInfoItem> _staminaInfoItem;
    // Doubles as the mark that the speed rows exist: while it holds something, Initialize adds
    // none.
    std::map<int64_t, Handle<EscapeFeatherInfoItem>> _featherInfoItem; // by their steps
};

// The same for one cave in a few signs: events/EscapeDashBonusDetail.json
class EscapeDashBonusDetail final : public QelComponent
{
public:
    // isFeatherMax outweighs featherNum; isStaminaMax changes the colour and the maximum sign but
    // not the number.
    void Initialize(int32_t layer, int64_t stamina, bool isStaminaMax, int64_t featherNum, bool isFeatherMax);
    void SetDisplay(bool isShown);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _root;
    Handle<CombineText> _staminaBonusCombineText;
    Handle<Label> _layerText, _staminaBonusText, _maxText;
    std::vector<Handle<EscapeFeatherIcon>> _featherIcons;
};

} // namespace App
