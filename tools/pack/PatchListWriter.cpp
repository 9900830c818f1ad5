/*
 * Builds the patch list as a tree of nodes, writes the tree in a tagged binary form and encodes
 * that in Base64. Put walks the tree recursively, with PutInt and PutText writing the parts. The
 * same binary form of the bundle entries also feeds the hash in the header.
 */
#include "PatchListWriter.h"

#include <zlib.h>

#include "core/util/Crypt.h"
#include "engine/text/Json.h"

using namespace engine;
using Kind = JsonNode::Kind;

namespace {

// Copies the four bytes in the machine's own order, which is low byte first on the usual
// platforms.
void PutInt(std::string& out, int32_t value) {
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// The length comes first in groups of seven bits, lowest first, with the high bit set while more
// follow: 300 becomes AC 02, and an empty text is a single zero byte.
void PutText(std::string& out, const std::string& text) {
    size_t left = text.size();
    for (; left >= 0x80; left >>= 7) out += static_cast<char>(left | 0x80);
    out += static_cast<char>(left);
    out += text;
}

// A node is one tag byte and its content; lists and records put their number of children first.
// Keys in a record carry no tag, because a text has to stand there.
void Put(std::string& out, const JsonNode& node) {
    switch (node.GetKind()) {
        case Kind::List:
            out += '\1';
            PutInt(out, static_cast<int32_t>(node.Count()));
            for (const JsonNode& child : node.Children()) Put(out, child);
            return;
        case Kind::Record:
            out += '\2';
            PutInt(out, static_cast<int32_t>(node.Count()));
            for (size_t i = 0; i < node.Count(); ++i) {
                PutText(out, node.KeyAt(i));
                Put(out, node[i]);
            }
            return;
        case Kind::Number:
            out += '\4';
            PutInt(out, node.Int());
            return;
        case Kind::Bool:
            out += '\6';
            out += node.Bool() ? '\1' : '\0';
            return;
        default: out += '\3'; PutText(out, node.Text());
    }
}

JsonNode Text(std::string text) { return JsonNode(Kind::Text, std::move(text)); }

}  // namespace

std::string WriteBinaryNodes(const JsonNode& root) {
    std::string out;
    Put(out, root);
    return out;
}

uint32_t Crc32(const std::string& bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string WritePatchList(const std::vector<PackedBundle>& bundles) {
    JsonNode total(Kind::List);
    for (const PackedBundle& bundle : bundles) {
        JsonNode& entry = total.Append(JsonNode(Kind::Record));
        entry.Append("bundleName", Text(bundle.name));
        entry.Append("hash", Text(bundle.hash));
        entry.Append("size", JsonNode(Kind::Number, std::to_string(bundle.size)));
        entry.Append("crc", Text(std::to_string(bundle.crc)));  // does not fit into a signed number
        if (bundle.dependencies.empty()) continue;
        JsonNode& dependencies = entry.Append("dependency", JsonNode(Kind::List));
        for (const std::string& name : bundle.dependencies) dependencies.Append(Text(name));
    }
    JsonNode header(Kind::Record);
    header.Append("version", Text("1"));
    // A hash of the entries, not a clock time, so equal bundles give equal bytes. It has to be
    // taken before total is moved into the root below.
    header.Append("timestamp", Text(Crypt::EncodeMd5(WriteBinaryNodes(total))));

    JsonNode root(Kind::Record);
    root.Append("header", JsonNode(Kind::List)).Append(std::move(header));
    root.Append("total", std::move(total));
    return Crypt::EncodeBase64(WriteBinaryNodes(root));
}
