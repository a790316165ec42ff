/*
 * Dialog content that names an opened quest and shows its entry; callers start from MakeSetting,
 * which ties the content to its dialog and quest.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/coast/WorldMapQuestSelectItem.hpp"

namespace App
{

// The memory that a coat has opened.
class RarityBreakQuestOpenDialogContent final : public DialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(Ref<const MstQuestRecord> quest);
    void Initialize(const Ref<const MstQuestRecord>& quest);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _titleText;
    Handle<WorldMapQuestSelectItem> _questSelectItem;
};

} // namespace App
