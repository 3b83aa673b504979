/*
 * Keeps the latest log messages in one queue for each kind and draws them as a single list.
 * OnLogMessage gives each message a running number, by which ShownEntries later merges the queues
 * back into the order of arrival. Draw shows the switches, the list and, beside it, the selected
 * message.
 */
#include "tools/panels/LogConsole.h"

#include <imgui/imgui.h>

namespace tools {
namespace {

const ImVec2 kListSize{600, 500}, kDetailSize{300, 500};
// Indexed by Kind: white for kLog, red for kError, yellow for kWarning.
const ImVec4 kColors[] = {{1, 1, 1, 1}, {1, 0.4f, 0.35f, 1}, {1, 0.9f, 0.3f, 1}};

LogConsole::Kind KindOf(engine::LogType type) {
    switch (type) {
        case engine::LogType::Error:
        case engine::LogType::Assert:
        case engine::LogType::Exception:
            return LogConsole::kError;
        case engine::LogType::Warning:
            return LogConsole::kWarning;
        default:
            return LogConsole::kLog;
    }
}

}  // namespace

void LogConsole::OnLogMessage(const engine::Log::Message& message) {
    if (!EnableLog) return;
    LogChannel& channel = channels_[KindOf(message.type)];
    // Taken before the channel is asked, so a channel that doesn't record leaves gaps. The merge
    // needs only that numbers rise.
    const std::int64_t number = nextNumber_++;
    if (!channel.isRecording) return;
    // Makes room first, so that the queue stays at its limit: 200 entries become 199, then 200
    // again.
    if (channel.entries.Count() >= channel.most) channel.entries.RemoveFirst();
    // This may be an old entry with its old contents, so each field has to be written.
    LogEntry& entry = channel.entries.AddReturnCache();
    entry.message = message.text;
    entry.stackTrace = message.stackTrace;
    entry.number = number;
}

// Merges the channels by taking the lowest number among their next entries: logs 1 and 4, error 2
// and warning 3 come out as 1, 2, 3, 4. The pointers are for use at once, as a later message may
// overwrite an entry.
std::vector<std::pair<LogConsole::Kind, const LogEntry*>> LogConsole::ShownEntries() {
    std::vector<std::pair<Kind, const LogEntry*>> shown;
    std::array<std::size_t, 3> next{};
    while (true) {
        const LogEntry* first = nullptr;
        Kind kind = kLog;
        for (Kind each : {kLog, kError, kWarning}) {
            const LogChannel& channel = channels_[each];
            if (!channel.isRecording || !channel.isShown || next[each] >= channel.entries.Count()) continue;
            const LogEntry* entry = channel.entries[next[each]].get();
            if (!first || entry->number < first->number) first = entry, kind = each;
        }
        if (!first) return shown;
        shown.emplace_back(kind, first);
        ++next[kind];
    }
}

// The numbers run on and selected_ stays, so an open detail can still be read.
void LogConsole::Clear() {
    for (LogChannel& channel : channels_) channel.entries.Clear();
}

void LogConsole::Draw() {
    DrawButtons();
    DrawEntries();
    if (selected_ && showsDetail_) {
        ImGui::SameLine();
        DrawDetail();
    }
}

void LogConsole::DrawButtons() {
    constexpr struct {
        Kind kind;
        const char* caption;
    } kSwitches[] = {{kLog, "Log"}, {kError, "Error"}, {kWarning, "Warn"}};
    for (const auto& [kind, caption] : kSwitches) {
        ImGui::Checkbox(caption, &channels_[kind].isShown);
        ImGui::SameLine();
    }
    if (ImGui::Button(EnableLog ? "Pause" : "Run")) EnableLog = !EnableLog;
    ImGui::SameLine();
    if (ImGui::Button("Clear")) Clear();
    ImGui::SameLine();
    if (ImGui::Button("Detail")) showsDetail_ = !showsDetail_;
}

void LogConsole::DrawEntries() {
    ImGui::BeginChild("entries", kListSize, true, ImGuiWindowFlags_HorizontalScrollbar);
    const auto entries = ShownEntries();
    ImGuiListClipper clipper;
    clipper.Begin(static_cast<int>(entries.size()));
    while (clipper.Step()) {
        for (int i = clipper.DisplayStart; i < clipper.DisplayEnd; ++i) {
            const auto& [kind, entry] = entries[static_cast<std::size_t>(i)];
            // The clipper reckons with rows of equal height, so only the first line is shown.
            // Without a line break, find gives npos and substr takes the whole message.
            const std::string line = entry->message.substr(0, entry->message.find('\n'));
            // All rows have the same label, so the index has to tell them apart.
            ImGui::PushID(i);
            ImGui::PushStyleColor(ImGuiCol_Text, kColors[kind]);
            // Compared by number, because a row's index shifts when older entries drop out.
            if (ImGui::Selectable("##entry", selected_ && selected_->number == entry->number)) {
                selected_ = *entry;
                showsDetail_ = true;
            }
            ImGui::SameLine();
            ImGui::TextUnformatted(line.c_str());
            ImGui::PopStyleColor();
            ImGui::PopID();
        }
    }
    if (ImGui::GetScrollY() >= ImGui::GetScrollMaxY()) ImGui::SetScrollHereY(1);  // whoever reads the end stays there
    ImGui::EndChild();
}

// Draw calls this only when selected_ holds an entry.
void LogConsole::DrawDetail() {
    ImGui::BeginChild("detail", kDetailSize, true);
    ImGui::PushTextWrapPos();
    ImGui::TextUnformatted(selected_->message.c_str());
    ImGui::Separator();
    ImGui::TextUnformatted(selected_->stackTrace.c_str());
    ImGui::PopTextWrapPos();
    ImGui::EndChild();
}

}  // namespace tools
