/*
 * Places wished figures around the entrance or around another figure, choosing position, size and
 * side from the word in How. Behind, Above and Before serve entries with an empty Ground, and
 * Riders those whose Ground names a carrier; all pick them through At. Whatever goes around the
 * building is painted in two halves, the far one by Behind and the near one by Above, so the
 * building has to be painted between these calls. Place and Riders share e.Taken, which moves
 * figures on the ground away from spots already in use. Carrier works the other way round and fits
 * an animal beneath the entrance.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Everything that the words put on, under, behind, in front of, above, beside or around something else.</summary>
internal static class Related
{
    /// <summary>
    /// Matches Ground exactly, and an entry without a How is never found, because the list holds
    /// only words. Callers rely on that when they use How as a key.
    /// </summary>
    private static IEnumerable<Named> At(Wish wish, string ground, params string[] how) =>
        wish.All.Where(one => one.Ground == ground && how.Contains(one.How));

    /// <summary>Paints what is behind the entrance and looks out at its sides.</summary>
    public static void Behind(Easel e, Wish wish, View view, Outline building)
    {
        var side = e.Side;
        e.Depth = 0.1f;
        // The side flips after each figure and carries over to the next entry, so two single
        // animals look out on opposite sides. A count of 0 still paints one.
        foreach (var one in At(wish, "", "behind"))
        {
            for (var i = 0; i < Math.Clamp(one.Count, 1, 4); i++)
            {
                var edge = building.Edge(side, e.Foot.Y - 120 * view.Size);
                // Large returns its lower limit for names that Figure.All lacks; for known ones it
                // multiplies the clamped size by 1.5 here, because the upper limit is above 2.
                float size = Large(one, 1.5f, 3.4f) * (0.4f + 0.7f * view.Size), left = side > 0 ? 1 : 0;
                e.Rimmed(() => Company.Draw(e, one, Math.Clamp(edge + side * 26, 170, 910), e.Foot.Y + 6, size, left > 0, i, "back"));
                side = -side;
            }
        }
        // The far half only; the near half follows in Above, once the building can be covered.
        foreach (var one in At(wish, "", "around")) Ring(e, one, view, building, false);
        e.Depth = 0.05f;
    }

    /// <summary>Paints what is on the roofs, above the entrance and around it. Water in front of the entrance reflects this, too.</summary>
    public static void Above(Easel e, Wish wish, View view, Outline building)
    {
        foreach (var one in At(wish, "", "around")) Ring(e, one, view, building, true);
        Place(e, wish, view, building, "on", "above");
    }

    /// <summary>Paints what is on the ground or the water in front of the entrance.</summary>
    public static void Before(Easel e, Wish wish, View view, Outline building) => Place(e, wish, view, building, "under", "front", "beside");

    private static void Place(Easel e, Wish wish, View view, Outline building, params string[] how)
    {
        // Places on the roof used so far in this call, handed to Seat for each new figure.
        var taken = new List<float>();
        // Counts figures per word across entries, while nth counts within one entry. The number i
        // chooses the side and the distance, so different animals with the same word do not start
        // again at the same spot.
        var placed = new Dictionary<string, int>();
        foreach (var one in At(wish, "", how))
            for (var nth = 0; nth < Math.Clamp(one.Count, 1, 6); nth++)
            {
                // A lion and an elephant beside the tent stand on both sides of it.
                var i = placed.GetValueOrDefault(one.How!);
                placed[one.How!] = i + 1;
                var side = (i & 1) == 0 ? e.Side : -e.Side;
                // Large shrinks with the figure's height here: 60 gives 1.35 - 60 / 240 = 1.1, and
                // 240 gives 0.35, raised to 1. At view.Size = 1 both are then multiplied by 1.25.
                // half is in picture units and feeds all the spacing below.
                float grown = 0.5f + 0.75f * view.Size, size = Large(one, 1, 1.5f) * grown, half = Company.Half(one) * size;
                switch (one.How)
                {
                    case "on":
                        // Tries 60, 90, 120 and so on from the middle, on alternating sides; Seat
                        // settles the real spot, and the result is recorded before the next figure
                        // asks.
                        var seat = building.Seat(e.Foot.X + side * (60 + i * 30) * view.Size, half * 0.8f, taken);
                        taken.Add(seat.X);
                        e.Taken.Add(Taken.Area(seat.X, seat.Y, half, Company.Tall(one) * size));
                        e.Rimmed(() => Company.Draw(e, one, seat.X, seat.Y + 5, size * 1.12f, seat.X > e.Foot.X, i, "back"));
                        break;
                    case "above":
                        // Three heights, 70 apart, take turns: with building.Top = 500 they are
                        // 440, 370, 300, then 440 again. The other limit keeps large figures from
                        // leaving the picture at the top.
                        float high = MathF.Max(half * 2.4f + 60, building.Top - 60 - i % 3 * 70);
                        var x = Easel.Inside(e.Foot.X + side * (i == 0 ? 40 : 150 + i * 60), half * 2 + 30);
                        e.Rimmed(() => Company.Draw(e, one, x, high, size * 1.5f, x > e.Foot.X, i, "", flying: true));
                        break;
                    // Needs arches to stand under; without them the word falls through to the
                    // default case. i / 2 is whole, so each pair shares a row, 70 lower than the
                    // pair before.
                    case "under" when building.Arches is { } arch:
                        e.Rimmed(() => Company.Draw(
                            e, one, e.Foot.X + side * arch * view.Size, e.Foot.Y + 84 + i / 2 * 70, size * 1.25f, side > 0, i));
                        break;
                    case "beside":
                        // Starts from the building's edge near the ground. Each further pair
                        // stands one figure's width farther out.
                        var beside = Easel.Inside(
                            building.Edge(side, e.Foot.Y - 60 * view.Size) + side * (half * 1.2f + 30 + i / 2 * half * 2), half + 30);
                        // On a plateau without a slope, figures stay within 85% of its half width,
                        // so that they do not stand over the drop.
                        if (e.Slope == null && e.Plateau is { } room) beside = Math.Clamp(beside, e.Foot.X - room * 0.85f, e.Foot.X + room * 0.85f);
                        var ground = (e.Slope?.Invoke(beside) ?? e.Foot.Y) + 30;
                        // Take may move the figure sideways, so the shadow and the drawing must
                        // use its result.
                        beside = e.Taken.Take(beside, ground, half * 1.5f, Company.Tall(one) * size * 1.5f);
                        Shadow(e, beside, ground, half);
                        e.Rimmed(() => Company.Draw(e, one, beside, ground, size * 1.55f, beside > e.Foot.X, i));
                        break;
                    // A tree on a plateau stands near the rim instead of beside the way; other
                    // figures, or trees without a plateau, go to the default case.
                    case "front" when Company.IsTree(one) && e.Plateau is { } narrow:
                        e.Rimmed(() => Company.Draw(e, one, e.Foot.X + side * narrow * 0.8f, e.Foot.Y + 16, size, side > 0, i));
                        break;
                    default:
                        // Each further figure stands nearer to the viewer: at view.Size = 1 the
                        // first is 150 below the foot of the entrance, the second 196.
                        var near = e.Foot.Y + (150 + i * 46) * (0.4f + 0.6f * view.Size);
                        var (middle, way) = Grounds.WayAt(e, near);
                        // A single figure that is not a tree stands on the way, a little off its
                        // middle. Trees, groups and later figures stand outside it, so the way to
                        // the entrance stays open. The margin is capped at 500 because Math.Clamp
                        // throws when the lower limit passes the upper one.
                        var at = Math.Clamp(
                            middle + (one.Count > 1 || i > 0 || Company.IsTree(one) ? side * (way + half * 1.3f) : side * way * 0.4f),
                            MathF.Min(500, half * 1.5f + 20), Easel.WIDTH - MathF.Min(500, half * 1.5f + 20));
                        at = e.Taken.Take(at, near, half * 1.5f, Company.Tall(one) * size * 1.5f);
                        Shadow(e, at, near, half);
                        e.Rimmed(() => Company.Draw(e, one, at, near, size * 1.5f, at > e.Foot.X, i, "back"));
                        break;
                }
            }
    }

    /// <summary>Paints what is on, under or beside another animal, plant or thing.</summary>
    public static void Riders(Easel e, Wish wish, string ground, float x, float foot, float size, Outline carrier)
    {
        // Runs on across entries, unlike i, so that the sides keep alternating from one kind of
        // rider to the next.
        var nth = 0;
        foreach (var one in At(wish, ground, "on", "above", "under", "front", "beside", "behind", "around"))
            for (var i = 0; i < Math.Clamp(one.Count, 1, 4); i++, nth++)
            {
                var side = (nth & 1) == 0 ? 1 : -1;
                // A rider is never larger than what carries it.
                float fit = Math.Clamp((foot - carrier.Top) * 0.62f / MathF.Max(20, Company.Tall(one)), MathF.Min(0.7f, size), size);
                // fit aims at 62% of the carrier's height, but never above size, nor below 0.7 or
                // size if that is less. On a carrier 300 high with size 1, a rider 200 tall gets
                // 0.93, and one 400 tall gets 0.7 instead of 0.47.
                var half = Company.Half(one) * fit;
                if (one.How is "on")
                {
                    // Seat receives an empty list and so knows nothing of earlier riders; the
                    // shift by half is what separates the second from the first.
                    var seat = carrier.Seat(x + (nth == 0 ? 0 : side * half), half * 0.4f, []);
                    e.Rimmed(() => Company.Draw(e, one, seat.X, seat.Y + 6, fit, x > e.Foot.X, i));
                }
                else if (one.How is "above") e.Rimmed(() => Company.Draw(e, one, x, carrier.Top - 40 - half, fit, x > e.Foot.X, i, "", flying: true));
                else
                {
                    // Under and in front may overlap the carrier, so they stay close to x. The
                    // remaining words, behind and around included, are placed past its side.
                    var at = x + side * (one.How is "under" or "front" ? half * 0.8f : half + 40 + (carrier.Right - carrier.Left) * 0.4f);
                    at = Easel.Inside(at, half + 20);
                    // Figures under or in front skip this, since being moved off the carrier would
                    // lose the meaning of the word.
                    if (one.How is not ("under" or "front")) at = e.Taken.Take(at, foot + 14, half, Company.Tall(one) * fit);
                    Shadow(e, at, foot + 14, half);
                    e.Rimmed(() => Company.Draw(
                        e, one, at, foot + 14,
                        fit * (one.How == "under" ? 1 : 1.1f), at > e.Foot.X, i));
                }
            }
    }

    /// <summary>An animal that carries the whole entrance on its back.</summary>
    public static void Carrier(Easel e, Named animal)
    {
        // The name must be a key of Figure.All, or this throws.
        var figure = Figure.All[animal.Name];
        // A trial at size 200 with its feet at y = 1400 gives the outline from which the real size
        // is worked out.
        var trial = e.Trace(() => figure.Draw(e, 540, 1400, 200, e.Side < 0, animal.Color));
        // The largest size that stays within 980 wide and 760 high. A trial 400 wide and 250 high
        // allows 490 and 608, so tall is 490 and grown 2.45.
        float wide = trial.Right - trial.Left, tall = MathF.Min(200 * 980 / wide, 200 * 760 / (1400 - trial.Top)), grown = tall / 200;
        // back is the height of the back above the feet. Setting the feet that far below the
        // entrance, less 14, lets the entrance sink slightly into the back. Turtles and snails are
        // measured 20 off the middle, away from e.Side.
        float back = (1400 - trial.TopAt(540 - (animal.Name is "turtle" or "snail" ? e.Side * 20 : 0))) * grown, foot = e.Foot.Y + back - 14;
        Shadow(e, e.Foot.X, foot, wide * grown * 0.45f);
        e.Rimmed(() => figure.Draw(e, e.Foot.X, foot, tall, e.Side < 0, animal.Color), 4);
        e.Hem(e.Foot.X, foot + 16, wide * grown * 0.9f, 1.2f);
    }

    // Large animals are drawn smaller on a roof and small ones larger, so that all can be seen well.
    private static float Large(Named one, float least, float most) =>
        Figure.All.TryGetValue(one.Name, out var figure) ? Math.Clamp(1.35f - figure.Height / 240, least, most) * (most > 2 ? 1.5f : 1) : least;

    /// <summary>
    /// Call this before the figure is drawn, so that the figure covers it. The shadow is flat and
    /// shifted away from e.Side.
    /// </summary>
    private static void Shadow(Easel e, float x, float y, float half) =>
        e.Shine(x - e.Side * half * 0.3f, y, half, e.Light.Shade.Fade(0.6f), SKBlendMode.SrcOver, 0.2f);

    /// <summary>Paints what flies or walks around the building. A dragon winds itself around it.</summary>
    private static void Ring(Easel e, Named one, View view, Outline building, bool front)
    {
        if (one.Name == "dragon")
        {
            Coil(e, one.Color ?? Hex(0x3E9A7A), building, view.Size, front);
            return;
        }
        if (one.Name == "octopus")
        {
            var own = one.Color ?? Hex(0xC8588E);
            // The body is painted in the far pass only, behind the building, while the arms below
            // are split between both passes.
            if (!front)
            {
                e.Rimmed(() => Company.Draw(
                    e, one, building.Edge(e.Side, e.Foot.Y - 200 * view.Size) + e.Side * 60,
                    e.Foot.Y - 60, 3.4f * (0.4f + 0.6f * view.Size), e.Side < 0, 0));
            }
            // Three arms differ in turns, starting angle and reach, the last being the share of
            // the building's height that they climb.
            foreach (var (turns, start, reach) in new[] { (1.5f, 0.1f, 0.9f), (1.1f, 0.55f, 0.62f), (0.8f, 0.3f, 0.34f) })
                Coil(e, own, building, view.Size * 0.72f, front, turns, start, reach);
            return;
        }
        // A single wish means a whole ring of 7; larger counts are kept up to 9.
        var count = one.Count > 1 ? Math.Min(one.Count, 9) : 7;
        var flies = Figure.All.TryGetValue(one.Name, out var figure) && (figure.Home is "air" or "sea" || figure.Can("fly"))
            || one.Name is "balloon" or "star" or "heart" or "planet";
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i / (float)count * MathF.Tau + 0.6f);
            // A positive sine is the near side. Both passes compute the same angles without
            // chance, so each figure is painted in just one of them: of 7, numbers 0 to 2 in front
            // and 3 to 6 behind.
            if (sin > 0 != front) continue;
            float half = MathF.Max(230, (building.Right - building.Left) * 0.62f);
            float size = (0.75f + 0.3f * sin) * (0.6f + 0.7f * view.Size);
            float x = Math.Clamp((building.Left + building.Right) / 2 + cos * half, 80, 1000);
            // Flying figures circle in the upper part of the building, the ring tilted by the
            // cosine. Walking ones go around its foot, those in front lower in the picture and,
            // through size, larger.
            float y = flies ? building.Top + (e.Foot.Y - building.Top) * (0.3f + 0.24f * sin) + cos * 60 : e.Foot.Y + 60 + sin * 90;
            e.Rimmed(() => Company.Draw(e, one, x, y, size * (flies ? 1 : 1.5f), sin > 0, i, "", flying: flies));
        }
    }

    /// <summary>A long dragon that has wound itself around a building, its head above the roofs; or, with a reach, an arm without a head.</summary>
    private static void Coil(Easel e, SKColor own, Outline building, float size, bool front, float turns = 2.2f, float start = 0.62f, float reach = 0)
    {
        float middle = (building.Left + building.Right) / 2, foot = e.Foot.Y + 40 * size;
        // An arm ends at its share of the building's height; the dragon's body ends 16% below the
        // top, leaving room for neck and head.
        float top = building.Top + (e.Foot.Y - building.Top) * (reach > 0 ? 1 - reach : 0.16f);
        float thick = 40 * (0.4f + 0.7f * size);
        // The turns narrow upwards, from 0.56 to 0.46 of the building's width on each side, within
        // 90 and 330.
        float Half(float up) => MathF.Max(90, MathF.Min(330, (building.Right - building.Left) * (0.56f - 0.1f * up)));
        (float X, float Y, float R, bool Front) Point(float t)
        {
            // t runs from 0 at the foot to 1 at the top. The sine lowers the near part of each
            // turn and raises the far part, so that the turns look round. A dragon thickens from
            // its tail upwards, an arm thins towards its tip.
            var (sin, cos) = MathF.SinCos((start + t * turns) * MathF.Tau);
            return (
                Math.Clamp(middle + cos * Half(t) * e.Side, 46, 1034), foot - (foot - top) * t + sin * 34,
                thick * (reach > 0 ? 1.05f - t * 0.9f : 0.28f + 0.8f * MathF.Sin(MathF.Min(1, t * 1.25f + 0.06f) * MathF.PI * 0.55f)),
                sin > -0.08f);
        }
        // Flat triples of x, y and radius for the current unbroken run, shared by Stroke and the
        // loop that fills it.
        List<float> joints = [];
        void Stroke()
        {
            // Fewer than three joints make no body, so such a run is dropped; the list is emptied
            // either way.
            if (joints.Count >= 9)
            {
                using var body = Paths.Tube([.. joints]);
                // Solid and Within get copies, so body remains for this method to dispose of.
                e.Solid(new SKPath(body), own);
                e.Within(new SKPath(body), () =>
                {
                    for (var i = 0; i + 5 < joints.Count; i += 3)
                    {
                        float x = joints[i], y = joints[i + 1], r = joints[i + 2];
                        e.Line(Paths.Open(x - r * 0.4f, y + r, x + r * 0.2f, y, x - r * 0.4f, y - r), r * 0.1f, e.Shaded(own).Fade(0.6f));
                        e.Fill(Paths.Oval(x, y + r * 0.82f, r * 0.9f, r * 0.3f), e.Lit(Hex(0xF7D890)).Fade(0.75f));
                    }
                });
                // Spikes stand on every second joint, never on the first or last of a run, and
                // only on a dragon.
                for (var i = 3; i + 3 < joints.Count && reach == 0; i += 6)
                {
                    float x = joints[i], y = joints[i + 1], r = joints[i + 2];
                    e.Solid(Paths.Poly(x - r * 0.4f, y - r * 0.86f, x + r * 0.1f, y - r * 1.55f, x + r * 0.5f, y - r * 0.86f), Hex(0xF1A050));
                }
            }
            joints.Clear();
        }
        for (var i = 0; i <= 90; i++)
        {
            var (x, y, r, before) = Point(i / 90f);
            // Joints on the other side of the building end the run, which paints it; the other
            // pass picks those joints up.
            if (before == front) joints.AddRange([x, y, r]); else Stroke();
        }
        // The last run has no joint after it to end it, so it is painted here.
        Stroke();
        if (!front || reach > 0) return;
        // With the default turns the body ends 2.82 turns round, on the far side. The far pass
        // therefore paints its end, and this near pass sets neck and head over the roofs.
        var (hx, hy, hr, _) = Point(1);
        var face = hx < middle ? -1f : 1f;
        // The neck rises from the last turn; the head looks back over the roofs.
        float nx = hx + face * hr * 0.6f, ny = hy - hr * 3.2f, k = hr * 0.036f;
        e.Solid(Paths.Tube(hx, hy, hr, hx + face * hr * 1.1f, hy - hr * 1.7f, hr * 0.86f, nx, ny, hr * 0.74f), own);
        // The head is drawn looking right, in units scaled by the body's radius. The neck leans
        // away from the middle, and mirroring on the right side turns the head back.
        e.At(nx, ny, k, () =>
        {
            // The horns come before the skull, which covers their roots.
            e.Solid(Paths.Poly(-10, -14, -34, -52, 6, -20), Hex(0xF1C066));
            e.Solid(Paths.Poly(4, -16, -6, -58, 18, -18), Hex(0xF1C066));
            e.Solid(Paths.Tube(-4, 0, 25, 24, 4, 19, 54, 12, 13), own);
            e.Solid(Paths.Smooth(14, 20, 40, 22, 62, 20, 40, 32, 18, 32), own.Lift(-0.15f));
            e.Solid(Paths.Oval(12, -8, 8, 8), Hex(0xFFE86A));
            e.Fill(Paths.Oval(14, -8, 3, 6), Hex(0x1E1028));
            e.Fill(Paths.Oval(60, 6, 3, 2.4f), Hex(0x1E1028));
            e.Line(Paths.Open(66, 10, 96, 2, 116, 14), 2.4f, e.Seen(Hex(0xF1C066)));
            e.Glow(80, 10, 60, Hex(0xFFA050).Fade(0.5f));
        }, mirrored: face > 0);
    }
}
