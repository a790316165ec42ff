#pragma once
#include "core/App.hpp"
#include "data/master/MasterTable.hpp"
#include "records/master/settings.hpp"
#include "records/user/profile.hpp"

#include <string_view>

// Which graphics level suits this device. The design data name devices by their model, their graphics chip or their
// system.
namespace App::DeviceSpecChecker
{

struct Proposal
{
    OptionData::Graphic Graphic = OptionData::Graphic::High;
    Ref<const MstDeviceAndroidRecord> Record; // none for an unknown device
};

Proposal GetGraphic();
Proposal GetGraphicImpl(const MasterTable<MstDeviceAndroidRecord>& records, std::string_view deviceModel,
    std::string_view gpuName, std::string_view osName);

void SetupCustom(const MstDeviceAndroidRecord* record); // what else the design data say of the device

} // namespace App::DeviceSpecChecker
