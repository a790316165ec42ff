#include "home/news/OperatorInfoDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/Sorted.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ui/Label.hpp"
#include "hub/home/HomeState.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(OperatorInfoDialogContent)

namespace
{

constexpr std::array Types{MstWebTypeEnum::InfoUpdate, MstWebTypeEnum::InfoEvent, MstWebTypeEnum::InfoBug};

} // namespace

Routine OperatorInfoDialogContent::Show(Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::string(), "home/OperatorInfo");
    dialog->EnableHeader = false;
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->InitializeContent<OperatorInfoDialogContent>(std::move(setting));
    return DialogManager::OpenModal(dialog);
}

void OperatorInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabs, _badges, _items, _empty, _notice, _closeButton));
}

void OperatorInfoDialogContent::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, [this] { _parentDialog->ForceClose(); }});
}

void OperatorInfoDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    SetBadge(); // of what came since the last look, which is over now
    AppPrefs::SetOperatorInfoLastCheckTime(TimeUtil::ServerTime());
    for (size_t i = 0; i < Types.size(); ++i)
    {
        _tabs[i]->SetIsOn(Types[i] == _setting.FirstInfoType, false);
        UIUtil::AddListener(_tabs[i],
            {this, [this, type = Types[i]](bool isOn)
                {
                    if (isOn)
                        ShowNotices(type);
                }});
    }
    ShowNotices(_setting.FirstInfoType);
}

void OperatorInfoDialogContent::SetBadge()
{
    const auto news = Hub<HomeState>()->GetNewMarkWebInfoTabs();
    const auto isNew = [&](MstWebTypeEnum type)
    { return std::ranges::any_of(news, [type](const auto& tab) { return tab.InfoType == type; }); };
    for (size_t i = 0; i < Types.size(); ++i)
        UIUtil::SetDisplay(_badges[i], Types[i] == MstWebTypeEnum::InfoUpdate ? !news.empty() : isNew(Types[i]));
}

void OperatorInfoDialogContent::ShowNotices(MstWebTypeEnum type)
{
    for (SceneObject* old : std::vector(_items->Children()))
        old->Destroy();
    const auto& master = Master();
    auto notices =
        Sorted(master.Get<MstWebInfoRecord>().FindAll([type](const auto& notice)
                   { return notice.InfoType == type && AppTimeUtil::IsWithinPeriod(notice.Start, notice.End); }),
            &MstWebInfoRecord::Priority);
    std::ranges::stable_partition(notices,
        [&](const auto& notice) { return !_setting.FirstUri.empty() && notice->LinkPath == _setting.FirstUri; });
    UIUtil::SetDisplay(_empty, notices.empty());
    for (const auto& notice : notices)
    {
        const auto paper = Instantiate<AppButton>(_notice, _items);
        UIUtil::SetText(paper, notice->Text);
        paper->SetEnabled(!notice->LinkPath.empty());
        OnTap(paper, {this, [this, link = std::string(notice->LinkPath)] { return Follow(link); }});
    }
}

Routine OperatorInfoDialogContent::Follow(std::string link)
{
    const auto info = WebViewDefine::CustomSchemeInfo::Parse(link);
    if (info.Target == WebViewDefine::TranslateTarget::Invalid)
        return WebViewManager::Open(Message::Get(MstMessageTypeEnum::Information),
            {.Uri = WebViewManager::GetUri(link), .EnableRetryCancel = true});
    _setting.OnReceiveCustomSchemeInfo(info);
    _parentDialog->ForceClose();
    return {};
}

} // namespace App
