#pragma once

#include <string>
#include <vector>

namespace client {

/// Reports to the publisher how far players come: an event at once for each step, and all of a run when it
/// ends. Addresses and keys are those of SplitPackageConst.
///
/// Nothing is sent from the editor, inside the company or under review. What can't be sent is logged. Main
/// thread only.
class ClickStreamMgr {
public:
    /// A code of ClickStreamType, or any other. Never throws.
    static void SendClickStream(int code);
    /// Once for each device, until it has succeeded.
    static void SendDeviceReport();
    static void SendErrorReport(const std::string& text);

    // What the end of the run sends.

    static void AppedClickStream(int code);
    static void AppedClickStreamStr(const std::string& text);
    /// Off, nothing is gathered or sent at the end.
    static void SetIsSend2BSD(bool on);
    /// Waits for the server, but not for long: the player is leaving.
    static void FlushBatchToBSD();

    /// The device, its program and their versions, in one line.
    static std::string BuildContextText();
    /// Account, server, product, game, device and "0".
    static std::vector<std::string> SendData_Get();
    static std::string GetChannelName();

    /// Stands in what signs the device report, between its first word and the device: five characters that
    /// the service knows too.
    static inline std::string signaturePieces;
};

}  // namespace client
