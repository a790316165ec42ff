#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

#include <array>

namespace App
{

class DramaKeywordChoiceItem;

// The player remembers a word: up to four stand in the book, one is taken, and asked about once more.
class DramaKeywordChoice final : public DramaPart
{
public:
    struct KeywordParameter
    {
        int64_t Id = 0;
        int32_t Level = 0;
        std::string Description;
        DramaCommandChoices::ItemType ItemType{}; // None: a blank

        bool HasKeyword() const { return Level >= 1 && ItemType != DramaCommandChoices::ItemType::None; }
    };

    Reply<DramaCommandChoices::ItemType> Show(std::vector<KeywordParameter> keywords); // None: nothing is remembered
    Routine ForceHide(bool immediately) override;

private:
    struct LocatorItem // a layout of slots
    {
        Handle<SceneObject> Root;
        std::vector<Handle<DramaKeywordChoiceItem>> KeywordChoiceItems;

        void Bind(SceneFields& fields);
    };
    enum class Confirmation
    {
        Open,
        Decided,
        Cancelled
    };

    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void Setup();
    Routine SelectState();
    Routine ConfirmState();
    void OnTapSlot(int index);
    void OnTapDecide() { SetConfirmation(Confirmation::Decided); }
    void OnTapCancel() { SetConfirmation(Confirmation::Cancelled); }
    void SetConfirmation(Confirmation confirmation);

    Handle<SceneObject> _infoRoot, _selectRoot, _confirmRoot;
    std::array<LocatorItem, MaxKeywordChoiceNum> _locatorItems; // for one slot, for two, …
    std::vector<Handle<Image>> _bookImages, _heroImages;
    Handle<DramaKeywordChoiceItem> _confirmRubyKeyword;
    Handle<Label> _confirmDescription;
    Handle<AppButton> _decideButton, _cancelButton;
    Handle<ClipPlayer> _infoAnimation, _confirmAnimation, _confirmButtonAnimation;

    std::vector<KeywordParameter> _keywordParams;
    int _selected = -1; // slot
    Confirmation _confirmation{};
};

} // namespace App
