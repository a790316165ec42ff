#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/Reply.hpp"
#include "quest/ending/WorldLayerResultRedoSelect.hpp"

namespace App
{

class ResultWorldLayerBondUpCharaListItem;

// The door that was opened stands open, with those who stood for it when all their stories are read. Once both doors
// are open the player says which answer counts.
class WorldLayerResultRouteClear final : public QelComponent
{
public:
    void Setup(const WorldLayerResultData& resultData);
    bool IsReady() const; // everybody's picture is there
    Reply<MstDestinyRouteTypeFlags> Play(); // `Invalid` when the player wasn't asked

private:
    void Bind(SceneFields& fields) override;
    void SetTitleText(const std::string& title);
    void SetupCharas();
    void ShowCharas();
    Routine WaitForTap();
    Routine ShowComplete();
    Reply<MstDestinyRouteTypeFlags> AskRoute();
    Reply<Dialog::ButtonType> Confirm(MstDestinyRouteTypeFlags route);

    Handle<SceneObject> _objGateBlue, _objGateRed, _objGateBlueAndRed;
    Handle<SceneObject> _objBgTitle, _objTitle, _objChara, _objEff;
    std::vector<Handle<Label>> _textTitles; // the title and its shadow
    Handle<Label> _textSubTitle;
    Handle<ClipPlayer> _animBgTitle, _animTitle; // "Default"
    Handle<WorldLayerResultRedoSelect> _redoSelect;
    std::vector<Handle<ResultWorldLayerBondUpCharaListItem>> _charaListItems;
    Handle<TapScreen> _tapScreen;
    Ref<const Template> _redoDialogContent;

    WorldLayerResultData _resultData;
};

} // namespace App
