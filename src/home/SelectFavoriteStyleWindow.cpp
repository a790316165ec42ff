#include "home/SelectFavoriteStyleWindow.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/cells/StyleSelectListItem.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/profile.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SelectFavoriteStyleWindowItem)
HOVRA_COMPONENT(SelectFavoriteStyleWindow)

// ---- a place

void SelectFavoriteStyleWindowItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _characterIcon, _empty, _selected));
}

void SelectFavoriteStyleWindowItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(); }});
}

void SelectFavoriteStyleWindowItem::SetStyle(int64_t styleId)
{
    UIUtil::SetDisplay(_empty, styleId < 1);
    UIUtil::SetDisplay(_characterIcon, styleId > 0);
    if (styleId > 0)
        _characterIcon->InitializeByStyleId({}, styleId);
}

void SelectFavoriteStyleWindowItem::SetSelected(bool isSelected) { UIUtil::SetDisplay(_selected, isSelected); }

// ---- the window

void SelectFavoriteStyleWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _executeButton, _changeImageButton, _titleText, _styleNameText, _changeImageParts,
        _hasImages, _hasOneImage, _changeImageCheck, _homePart, _favoriteStyleListItem, _endlessGrid, _sort,
        _spineRoot));
}

void SelectFavoriteStyleWindow::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &SelectFavoriteStyleWindow::OnTapBack});
    UIUtil::AddListener(_changeImageButton, {this, &SelectFavoriteStyleWindow::OnTapChangeRarity});
    OnTap(_executeButton, {this, &SelectFavoriteStyleWindow::Execute});
    _endlessGrid->OnUpdateItem().AddListener({this, &SelectFavoriteStyleWindow::OnUpdateItem});
    _sort->OnOpenDialog = {this, [this] { return IsIdle(); }};
    _sort->OnEndSort = {this, [this]
        {
            const auto& styles = _sort->CurrentList();
            const auto selected = std::ranges::find(styles, _selectStyleId, &PlayerStyleData::StyleId);
            _endlessGrid->Focus(selected == styles.end() ? 0 : int(selected - styles.begin()));
            UpdateUi();
        }};
    for (size_t i = 0; i < _favoriteStyleListItem.size(); ++i)
        _favoriteStyleListItem[i]->OnTap = {this, [this, i] { OnTapSlot(i); }};
}

void SelectFavoriteStyleWindow::WhenDestroyed() { _loadInfo.Unload(); }

void SelectFavoriteStyleWindow::Initialize(Mode mode)
{
    _mode = mode;
    const bool isHome = mode == Mode::Home;
    UIUtil::SetDisplay(_homePart, isHome);
    if (isHome)
    {
        const auto set = Hub<HomeState>()->GetHomeStyleSet();
        std::vector<int64_t> ids;
        for (int32_t place = 1; place <= int32_t(_favoriteStyleListItem.size()); ++place)
            ids.push_back(FieldOf(set.Get(place), &PlayerStyleData::StyleId));
        _slots = HomeStyleSlots(ids);
        _defaultStyleId = _slots.Get(0);
    }
    else
        _defaultStyleId = FieldOf(Hub()->User().Profile, &ProfileData::PublicFavoriteStyle);
    _state = isHome ? State::None : State::SelectStyle;
    _titleText->Text = Message::Get(MstMessageTypeEnum::ChangeInfo,
        {Message::Get(isHome ? MstMessageTypeEnum::HomeCharacter : MstMessageTypeEnum::IconCharacter)});
    _sort->Initialize(_endlessGrid, mode);
    _endlessGrid->FitLine();
    CollectStyles();
    Select(GetStyleData(&Hub()->User(), _defaultStyleId));
    _sort->Execute();
}

void SelectFavoriteStyleWindow::CollectStyles()
{
    const auto& master = Master();
    const CalcPlayerStyle::Setting setting(master, Hub()->User(), TimeUtil::ServerTime());
    for (const auto& style : CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(master, setting))
    {
        const bool isHero =
            FieldOf(GetChara(master, style->StyleId), &MstCharaRecord::CharaType) == MstCharaTypeEnum::Hero;
        if (!IsJoined(style) || (isHero && _mode == Mode::Home))
            continue;
        _sort->OriginalList.push_back(style);
        _styleImageIdList[style->StyleId] = style->ImageId;
    }
}

// ---- what is seen

void SelectFavoriteStyleWindow::OnUpdateItem(int index, SceneObject* cell)
{
    const auto& styles = _sort->CurrentList();
    if (index >= int(styles.size()))
        return;
    const auto& style = styles[size_t(index)];
    const auto item = cell->Get<StyleSelectListItem>();
    item->Initialize(style, StyleSelectListItem::Mode::ImageSelect, _sort->GetParamType());
    item->SetSelector(_state == State::SelectStyle && style->StyleId == _selectStyleId);
    item->OnTapItem = {this, &SelectFavoriteStyleWindow::OnTapItem};
}

void SelectFavoriteStyleWindow::Select(const Ref<PlayerStyleData>& style)
{
    _selectStyleId = FieldOf(style, &PlayerStyleData::StyleId);
    const auto record = Master().Get<MstPlayerStyleRecord>().Get(_selectStyleId);
    _styleNameText->Text = style ? GetStyleAndCharaName(record) : "";
}

void SelectFavoriteStyleWindow::UpdateUi()
{
    if (const auto image = _styleImageIdList.find(_selectStyleId); image != _styleImageIdList.end())
        ShowPortrait(image->second);
    UpdateChangeImageButton();
    _endlessGrid->ForceUpdateItems();
    for (size_t i = 0; i < _favoriteStyleListItem.size(); ++i)
    {
        _favoriteStyleListItem[i]->SetStyle(_slots.Get(i));
        _favoriteStyleListItem[i]->SetSelected(_state == State::ListReplace && i == _pickedSlot);
    }
    const bool isSomebodyThere = _mode == Mode::Profile || !_slots.GetIdTable().empty();
    UIUtil::SetButtonInteractable(_executeButton, isSomebodyThere && IsChange());
}

void SelectFavoriteStyleWindow::ShowPortrait(int64_t imageId)
{
    if (std::exchange(_currentImageId, imageId) == imageId)
        return;
    _loadInfo.Cancel();
    if (_portrait)
        _portrait->Destroy();
    SpineManager::LoadSpineByImageId(imageId, SpineManager::Type::Normal, _loadInfo,
        {this, [this](const SpineManager::Load& load)
            {
                if (load && load->Result())
                    _portrait = Instantiate(load->Result(), _spineRoot);
            }});
}

void SelectFavoriteStyleWindow::UpdateChangeImageButton()
{
    const auto images = GetUnlockedImages(_selectStyleId);
    const auto first = std::ranges::min_element(images, {}, [](const auto& image) { return image->RarityId; });
    for (Graphic* part : _changeImageParts)
        part->Tint = images.size() > 1 ? _hasImages : _hasOneImage;
    UIUtil::SetDisplay(_changeImageCheck, images.size() > 1 && (*first)->Id != _styleImageIdList[_selectStyleId]);
}

// ---- taps

void SelectFavoriteStyleWindow::OnTapItem(const Ref<PlayerStyleData>& style)
{
    if (!IsIdle())
        return;
    if (_mode == Mode::Home)
    {
        if (_state == State::ListReplace)
            _slots.Place(style->StyleId, _pickedSlot);
        const bool isChosen =
            _state == State::None || (_state == State::SelectStyle && style->StyleId != _selectStyleId);
        _state = isChosen ? State::SelectStyle : State::None;
    }
    Select(style);
    UpdateUi();
}

void SelectFavoriteStyleWindow::OnTapSlot(size_t index)
{
    if (!IsIdle())
        return;
    if (_state == State::SelectStyle)
        _slots.Place(_selectStyleId, index);
    else if (_state == State::ListReplace)
        _slots.Swap(_pickedSlot, index);
    _state = _state == State::None ? State::ListReplace : State::None;
    _pickedSlot = index;
    UpdateUi();
}

void SelectFavoriteStyleWindow::OnTapChangeRarity()
{
    if (!IsIdle() || !_styleImageIdList.contains(_selectStyleId))
        return;
    const auto images = GetUnlockedImages(_selectStyleId);
    if (images.size() < 2)
    {
        SimpleInformation::Tell(MstMessageTypeEnum::NotChangeableImageInfo);
        return;
    }
    int64_t& imageId = _styleImageIdList[_selectStyleId];
    const auto now = std::ranges::find(images, imageId, [](const auto& image) { return image->Id; });
    imageId = now == images.end() || now + 1 == images.end() ? images.front()->Id : (*(now + 1))->Id;
    UpdateUi();
}

// ---- the end

bool SelectFavoriteStyleWindow::IsChange() const
{
    return _mode == Mode::Home ? _slots.GetIdTable() != Hub<HomeState>()->GetHomeStyleSet().GetIdTable()
                               : _selectStyleId != _defaultStyleId;
}

bool SelectFavoriteStyleWindow::IsChangeSuspendChara() const
{
    const auto isAway = [](const PlayerStyleData* style) { return style && !IsPartyEditable(style); };
    if (_mode == Mode::Profile)
        return IsChange() && isAway(GetStyleData(&Hub()->User(), _defaultStyleId));
    return std::ranges::any_of(Hub<HomeState>()->GetHomeStyleSet().PosTable,
        [&](const auto& place) { return isAway(place.second) && !_slots.Contains(place.second->StyleId); });
}

Routine SelectFavoriteStyleWindow::Back()
{
    if (!IsChange())
        co_yield ChangeFavoriteSend(); // pictures may have changed
    else if (co_await DialogManager::OpenQuestion(
                 Message::Get(MstMessageTypeEnum::TitleCaution), Message::Get(MstMessageTypeEnum::MsgNoSaveCaution)))
        OnClose(false);
    else
        GoOnChoosing();
}

Routine SelectFavoriteStyleWindow::Execute()
{
    if (!IsChangeSuspendChara()
        || co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::TitleCaution),
            Message::Get(MstMessageTypeEnum::ChangeSuspendStyleCaution)))
        co_yield ChangeFavoriteSend();
    else
        GoOnChoosing();
}

void SelectFavoriteStyleWindow::GoOnChoosing()
{
    _state = State::SelectStyle;
    UpdateUi();
}

Routine SelectFavoriteStyleWindow::ChangeFavoriteSend()
{
    List<int64_t> imageIds = List<int64_t>::Empty();
    for (const auto& style : _sort->OriginalList)
        if (_styleImageIdList[style->StyleId] != style->ImageId)
            imageIds.push_back(_styleImageIdList[style->StyleId]);
    const bool isChange = IsChange();
    int32_t code = int32_t(SystemResCode::Success); // also when there is nothing to send
    if (_mode == Mode::Home && (isChange || !imageIds.empty()) && !_slots.GetIdTable().empty())
    {
        const auto answer = co_await Hub<HomeState>()->SendHomeStyleSet(_slots.GetIdTable(), imageIds);
        code = CodeOf(answer);
        Hub<TemporaryData>()->ClientTemporaryData.LastHomeTalkStyleIndex = 0;
    }
    else if (_mode == Mode::Profile && (isChange || !imageIds.empty()) && _styleImageIdList.contains(_selectStyleId))
    {
        const auto answer = co_await Hub<AccountCommands>()->SendSetPublicFavoriteStyle(
            _selectStyleId, _styleImageIdList[_selectStyleId], imageIds);
        code = CodeOf(answer);
    }
    co_yield DialogManager::TellFailure(code);
    OnClose(isChange && IsSuccess(code));
}

} // namespace App
