using Lampwarren.Engine.Platform;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Works through the records of a draw list.
public sealed unsafe partial class Renderer
{
    private uint array, corners, triangles;
    private Depth depth;

    private void MakeBuffers()
    {
        array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        corners = gl.GenBuffer();
        triangles = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, triangles);
        Attribute(0, 4, VertexAttribPointerType.Float, 0);
        Attribute(1, 4, VertexAttribPointerType.Float, 16);
        Attribute(2, 2, VertexAttribPointerType.Float, 32);
        Attribute(3, 4, VertexAttribPointerType.UnsignedByte, 40, asShare: true);
        Attribute(4, 4, VertexAttribPointerType.UnsignedByte, 44);
    }

    private void Attribute(uint place, int count, VertexAttribPointerType type, nint offset, bool asShare = false)
    {
        gl.EnableVertexAttribArray(place);
        gl.VertexAttribPointer(place, count, type, asShare, (uint)sizeof(Vertex), (void*)offset);
    }

    /// <summary>Draws all passes of the list and empties it.</summary>
    private void Carry(DrawList list)
    {
        if (list.Passes.Length == 0) return;
        UploadTextures();
        FillBuffers(list.Vertices, list.Indices);
        foreach (ref readonly var pass in list.Passes) Carry(list, pass);
        list.Clear();
    }

    private void FillBuffers(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        fixed (Vertex* data = vertices)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertices.Length * sizeof(Vertex)), data, BufferUsageARB.StreamDraw);
        fixed (int* data = indices)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(int)), data, BufferUsageARB.StreamDraw);
    }

    private void Carry(DrawList list, in DrawList.Pass pass)
    {
        if (depth != Depth.Free) SetDepth(Depth.Free);
        Aim(pass);
        Program? program = null;
        bool? erases = null;
        foreach (ref readonly var run in list.Runs.Slice(pass.FirstRun, pass.RunCount))
        {
            var wanted = ProgramFor(run.Shader, run.Needs);
            if (wanted != program)
            {
                program = wanted;
                gl.UseProgram(program.Name);
                gl.Uniform4(program.View, pass.View);
            }
            if (run.Erase != erases)
            {
                erases = run.Erase;
                gl.BlendFunc(run.Erase ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            }
            if (run.Depth != depth) SetDepth(run.Depth);
            if (run.Alone != null) Bind(TextureUnit.Texture0, run.Alone);
            if (run.Mask > 0) SetMask(program, list.Masks[run.Mask - 1]);
            if (run.Shader != null) SetValues(program, run.Shader, list.ValuesOf(run), list.TexturesOf(run));
            gl.DrawElements(PrimitiveType.Triangles, (uint)run.IndexCount, DrawElementsType.UnsignedInt,
                (void*)(run.FirstIndex * sizeof(int)));
            DrawCalls++;
        }
    }

    private void Aim(in DrawList.Pass pass)
    {
        if (pass.Target is { } target)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, DeviceOf(target).Framebuffer);
            gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
            gl.Disable(EnableCap.ScissorTest);
        }
        else
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Viewport(Screen.Left, Screen.Bottom, (uint)Screen.Width, (uint)Screen.Height);
            gl.Scissor(Screen.Left, Screen.Bottom, (uint)Screen.Width, (uint)Screen.Height);
            gl.Enable(EnableCap.ScissorTest);
        }
        if (pass.Clear is not { } color) return;
        gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    // Openings are far away on a near ground; what lies between shows only in front of them.
    private void SetDepth(Depth wanted)
    {
        depth = wanted;
        var opens = depth == Depth.Opens;
        gl.DepthFunc(opens ? DepthFunction.Always : DepthFunction.Less);
        gl.ColorMask(!opens, !opens, !opens, !opens);
        gl.DepthMask(opens);
        gl.DepthRange(opens ? 1.0 : 0.0, 1.0);
        if (depth == Depth.Free)
        {
            gl.Disable(EnableCap.DepthTest);
            return;
        }
        gl.Enable(EnableCap.DepthTest);
        if (!opens) return;
        // As a double: the float is a function of OpenGL 4.1.
        gl.ClearDepth(0.0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    private void SetMask(Program program, in DrawList.Mask mask)
    {
        gl.Uniform4(program.MaskX, mask.Into.M11, mask.Into.M21, mask.Into.M31, mask.Layer);
        gl.Uniform4(program.MaskY, mask.Into.M12, mask.Into.M22, mask.Into.M32, 0);
        gl.Uniform4(program.MaskPart, mask.Uv);
    }

    private void SetValues(Program program, Shader shader, ReadOnlySpan<Vector4> values, ReadOnlySpan<Texture> textures)
    {
        int at = 0, texture = 0;
        for (var i = 0; i < shader.Values.Length; i++)
        {
            var value = shader.Values[i];
            var place = program.Values[i];
            if (value.IsTexture)
            {
                Bind(TextureUnit.Texture2 + texture, textures[texture]);
                gl.Uniform1(place, 2 + texture++);
                continue;
            }
            var vectors = values.Slice(at, value.Count);
            at += value.Count;
            switch (value.Type)
            {
                case "float":
                    gl.Uniform1(place, vectors[0].X);
                    break;
                case "vec2":
                    gl.Uniform2(place, vectors[0].X, vectors[0].Y);
                    break;
                case "vec3":
                    gl.Uniform3(place, vectors[0].X, vectors[0].Y, vectors[0].Z);
                    break;
                default:
                    fixed (Vector4* first = vectors) gl.Uniform4(place, (uint)value.Count, (float*)first);
                    break;
            }
        }
    }
}
