using Lampwarren.Engine.Platform;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Sends the recorded passes and runs of a draw list to the graphics card.
public sealed unsafe partial class Renderer
{
    private uint vertexArray, vertexBuffer, indexBuffer;
    private DepthMode depthMode;

    private void MakeBuffers()
    {
        vertexArray = gl.GenVertexArray();
        gl.BindVertexArray(vertexArray);
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        // A vertex consists of position and texture coordinate, colour, position within the sprite, fill colour, and picture information.
        // The arguments are the number of the attribute, its number of components, their type, and the offset in bytes.
        AddAttribute(0, 4, VertexAttribPointerType.Float, 0);
        AddAttribute(1, 4, VertexAttribPointerType.Float, 16);
        AddAttribute(2, 2, VertexAttribPointerType.Float, 32);
        AddAttribute(3, 4, VertexAttribPointerType.UnsignedByte, 40, isNormalized: true);
        AddAttribute(4, 4, VertexAttribPointerType.UnsignedByte, 44);
    }

    private void AddAttribute(uint location, int count, VertexAttribPointerType type, nint offset, bool isNormalized = false)
    {
        gl.EnableVertexAttribArray(location);
        gl.VertexAttribPointer(location, count, type, isNormalized, (uint)sizeof(Vertex), (void*)offset);
    }

    /// <summary>Draws all passes of the list and clears the list.</summary>
    private void DrawRecorded(DrawList list)
    {
        if (list.Passes.Length == 0) return;
        UploadTextures();
        FillBuffers(list.Vertices, list.Indices);
        foreach (ref readonly var pass in list.Passes) DrawRecorded(list, pass);
        list.Reset();
    }

    private void FillBuffers(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        fixed (Vertex* data = vertices)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertices.Length * sizeof(Vertex)), data, BufferUsageARB.StreamDraw);
        fixed (int* data = indices)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(int)), data, BufferUsageARB.StreamDraw);
    }

    private void DrawRecorded(DrawList list, in DrawList.Pass pass)
    {
        if (depthMode != DepthMode.Off) SetDepthMode(DepthMode.Off);
        BindTarget(pass);
        Program? program = null;
        bool? erases = null;
        foreach (ref readonly var run in list.Batches.Slice(pass.FirstBatch, pass.BatchCount))
        {
            var next = GetProgram(run.Shader, run.Features);
            if (next != program)
            {
                program = next;
                gl.UseProgram(program.Handle);
                gl.Uniform4(program.ViewLocation, pass.ViewToScreen);
            }
            // When erasing, nothing of the new colour is added. Its alpha only removes what was drawn before.
            if (run.IsErasing != erases)
            {
                erases = run.IsErasing;
                gl.BlendFunc(run.IsErasing ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            }
            if (run.Depth != depthMode) SetDepthMode(run.Depth);
            if (run.StandaloneTexture != null) Bind(TextureUnit.Texture0, run.StandaloneTexture);
            if (run.MaskNumber > 0) SetMask(program, list.Masks[run.MaskNumber - 1]);
            if (run.Shader != null) SetValues(program, run.Shader, list.ValuesOf(run), list.TexturesOf(run));
            gl.DrawElements(PrimitiveType.Triangles, (uint)run.IndexCount, DrawElementsType.UnsignedInt,
                (void*)(run.FirstIndex * sizeof(int)));
            DrawCalls++;
        }
    }

    private void BindTarget(in DrawList.Pass pass)
    {
        if (pass.Target is { } target)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, GetDeviceTexture(target).Framebuffer);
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
        if (pass.ClearColor is not { } color) return;
        gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    // The openings are written into the depth buffer with the depth 1 (far), and the rest of the buffer is 0 (near). Covered
    // things are drawn at a depth in between, so they pass the depth test only inside the openings.
    private void SetDepthMode(DepthMode mode)
    {
        depthMode = mode;
        var writesOpenings = depthMode == DepthMode.WriteOpenings;
        gl.DepthFunc(writesOpenings ? DepthFunction.Always : DepthFunction.Less);
        gl.ColorMask(!writesOpenings, !writesOpenings, !writesOpenings, !writesOpenings);
        gl.DepthMask(writesOpenings);
        gl.DepthRange(writesOpenings ? 1.0 : 0.0, 1.0);
        if (depthMode == DepthMode.Off)
        {
            gl.Disable(EnableCap.DepthTest);
            return;
        }
        gl.Enable(EnableCap.DepthTest);
        if (!writesOpenings) return;
        // Use the overload for doubles: the one for floats needs OpenGL 4.1.
        gl.ClearDepth(0.0);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    private void SetMask(Program program, in DrawList.Mask mask)
    {
        gl.Uniform4(program.MaskXLocation, mask.ToMask.M11, mask.ToMask.M21, mask.ToMask.M31, mask.Layer);
        gl.Uniform4(program.MaskYLocation, mask.ToMask.M12, mask.ToMask.M22, mask.ToMask.M32, 0);
        gl.Uniform4(program.MaskPartLocation, mask.Uv);
    }

    private void SetValues(Program program, Shader shader, ReadOnlySpan<Vector4> values, ReadOnlySpan<Texture> textures)
    {
        int vectorIndex = 0, textureIndex = 0;
        for (var i = 0; i < shader.Uniforms.Length; i++)
        {
            var value = shader.Uniforms[i];
            var location = program.ValueLocations[i];
            if (value.IsTexture)
            {
                // The first two texture units belong to the drawn picture and to the pages.
                Bind(TextureUnit.Texture2 + textureIndex, textures[textureIndex]);
                gl.Uniform1(location, 2 + textureIndex++);
                continue;
            }
            var vectors = values.Slice(vectorIndex, value.Count);
            vectorIndex += value.Count;
            switch (value.Type)
            {
                case "float":
                    gl.Uniform1(location, vectors[0].X);
                    break;
                case "vec2":
                    gl.Uniform2(location, vectors[0].X, vectors[0].Y);
                    break;
                case "vec3":
                    gl.Uniform3(location, vectors[0].X, vectors[0].Y, vectors[0].Z);
                    break;
                default:
                    fixed (Vector4* first = vectors) gl.Uniform4(location, (uint)value.Count, (float*)first);
                    break;
            }
        }
    }
}
