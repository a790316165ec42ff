/*
 * Opens sample dialogs, one for each button of a gallery scene. The letter and the picture pages
 * go through the Show function of their content and are run here. The others share Open, which
 * builds a setting from a content name, passes the content its arguments and opens it without
 * waiting. The data is made up on the spot, so no game state is needed.
 */
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "dialogs/ItemCountCautionDialogContent.hpp"
#include "dialogs/OpenLvCapInfoDialogContent.hpp"
#include "dialogs/ScrollMessageDialogContent.hpp"
#include "dialogs/TwitterMoveCheckDialogContent.hpp"
#include "dialogs/UseBookmarkCheckDialogContent.hpp"
#include "records/master/common.hpp"

namespace App
{

// Opens the contents that many screens put into a dialog.
class GalleryContents final : public Component
{
private:
    void Bind(SceneFields& fields) override
    {
        // Operations are bound by name, so renaming one of these methods also changes the name
        // that the scene has to use.
        fields.BindOperations(this,
            NAMED(&GalleryContents::OnTapLetter, &GalleryContents::OnTapPages, &GalleryContents::OnTapFull,
                &GalleryContents::OnTapLeave, &GalleryContents::OnTapRibbon, &GalleryContents::OnTapRibbonAgain,
                &GalleryContents::OnTapLevels));
    }

    void OnTapLetter()
    {
        std::string letter;
        // Counts from 1 to 29, which gives the scrolling view a long text.
        for (int i = 1; i < 30; ++i)
            letter +=
                std::to_string(i) + ". The soup is ready. スープができました。Bring a bowl, a spoon and a story.\n";
        Run(ScrollMessageDialogContent::Show("A letter · 手紙", {.Message = letter}));
    }
    void OnTapPages()
    {
        // Three pictures make three pages: the dialog's button says Next on the first two and Ok
        // on the last.
        Run(ImageDialogContent::Show(
            "Help · 案内", {.Sprites = {"place/kilns_dusk", "place/wood_night", "place/slip_day"}}));
    }

    // The type and the name are given separately and must belong together: the name picks what is
    // loaded from dialogs/, the type is what gets initialized in it.
    template <class Content, class... Args>
    static void Open(const char* content, Dialog::ButtonSetType buttons, Args... args)
    {
        const auto setting = MakeRef<Dialog::Setting>("Dialog · 確認", std::string("dialogs/") + content);
        setting->ButtonSet = buttons;
        // A content without arguments, like the one of OnTapLeave, is not initialized at all, so
        // its type need not offer a matching Initialize.
        if constexpr (sizeof...(Args) > 0)
            setting->InitializeContent<Content>(args...);
        DialogManager::OpenModeless(setting);
    }
    void OnTapFull()
    {
        Open<ItemCountCautionDialogContent>("ItemCountCautionDialogContent", Dialog::ButtonSetType::Ok,
            ItemCountCautionDialogContent::Setting{MstItemTypeEnum::Spirit});
    }
    void OnTapLeave()
    {
        Open<TwitterMoveCheckDialogContent>("TwitterMoveCheckDialogContent", Dialog::ButtonSetType::YesNo);
    }
    void OnTapLevels()
    {
        Open<OpenLvCapInfoDialogContent>("OpenLvCapInfoDialogContent", Dialog::ButtonSetType::Ok, 40, 50,
            OpenLvCapInfoDialogContent::MessageType::Normal);
    }
    void OnTapRibbon() { OpenRibbon(CalcBookmark::CalcResult::MapStatusEnum::Unlock); }
    void OnTapRibbonAgain() { OpenRibbon(CalcBookmark::CalcResult::MapStatusEnum::Clear); }
    // Only the fields set here differ from a fresh result. The two ribbon buttons vary Another
    // alone, to show the same content in both states.
    static void OpenRibbon(CalcBookmark::CalcResult::MapStatusEnum another)
    {
        const auto result = MakeRef<CalcBookmark::CalcResult>();
        result->WorldLayerId = 1001;
        result->Another = another;
        Open<UseBookmarkCheckDialogContent>("UseBookmarkCheckDialogContent", Dialog::ButtonSetType::YesNo,
            UseBookmarkCheckDialogContent::Setting{result});
    }
};

HOVRA_COMPONENT(GalleryContents)

} // namespace App
